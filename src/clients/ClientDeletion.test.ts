/*
 * Asks the deletion dialog about two clients in one go and holds back the answer about the first,
 * so that it arrives after the answer about the second. The heading of the dialog must still name
 * Adam, the last one asked about.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Client } from '@/store/clients'
import { fakeService } from '../../tests/fakeService'
import ClientDeletion from './ClientDeletion.vue'

it('asks about the client whose button was pressed last, though the answer about another one comes later', async () => {
  const [eva, adam] = ['Eva', 'Adam'].map(
    (name, id) => ({ id, user: { name }, tickets_with_foreign: [] }) as unknown as Client,
  )
  let answer = () => {}
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  fakeService({
    'GET api/v2/manager/clients/0': () => isAnswered.then(() => ({ data: { client: eva } })),
    'GET api/v2/manager/clients/1': { data: { client: adam } },
  })
  const { ask } = mount(ClientDeletion, { attachTo: document.body }).vm
  // Neither call is awaited here, because Eva's request stays open until `answer()` runs below.
  const asked = [ask(eva!), ask(adam!)]
  await flushPromises()
  answer()
  await Promise.all(asked)
  await flushPromises()
  expect(document.querySelector('[role=dialog] strong')!.textContent).toBe('Adam')
})

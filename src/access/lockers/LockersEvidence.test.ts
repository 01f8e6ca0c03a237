import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import LockersEvidence from './LockersEvidence.vue'

const group = { id: 3, name: 'Fitness', hide_reserved: false, menLockers: {}, womenLockers: {} }
async function open() {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  const page = mount(LockersEvidence, { attachTo: document.body, global: { plugins: [router] } })
  await flushPromises()
  return page
}

it('does not occupy a locker again if its client leaves while staff confirm the release', async () => {
  const anna = { id: 1, client_id: 8, client_name: 'Anna' }
  const groups = [{ ...group, womenLockers: { 5: anna } }]
  const sent = fakeService({ 'GET api/v2/manager/lockers/evidence': { data: { groups } } })
  const page = await open()
  const press = async (text: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('button')]
    buttons.find((button) => button.textContent?.trim() === text)!.click()
    await flushPromises()
  }

  await press('5')
  await press('Release')
  const user = { id: 8, name: 'Anna', gender: 'woman' }
  const push = { type: 'PipNotification', user, inout: 'out', locker_group: 3, locker_number: 5 }
  bus.emit('notification:PipNotification', push)
  await press('Confirm')
  expect(sent).toHaveLength(1)
  expect(page.find('.locker-tile').attributes('aria-label')).toContain('Free')
})

it('frees no locker that another desk has just given to somebody, even if a client checks in at the same moment', async () => {
  let give = () => {}
  const given = new Promise<void>((resolve) => (give = resolve))
  const answers = [
    { 5: 'free', 6: 'free' },
    { 5: 'occupied', 6: 'free' },
  ]
  const sent = fakeService({
    async 'GET api/v2/manager/lockers/evidence'() {
      const womenLockers = answers.shift()
      if (!womenLockers) return new Promise(() => {})
      if (!answers.length) await given
      return { data: { groups: [{ ...group, womenLockers }] } }
    },
  })
  const page = await open()
  await page.get('.locker-tile').trigger('click')
  const user = { id: 8, name: 'Anna', gender: 'woman' }
  bus.emit('notification:PipNotification', {
    type: 'PipNotification',
    user,
    inout: 'in',
    locker_group: 3,
    locker_number: 6,
  })
  give()
  await flushPromises()
  expect(sent.filter(({ call }) => call.startsWith('PUT'))).toEqual([])
})

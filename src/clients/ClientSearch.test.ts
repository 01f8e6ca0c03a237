/*
 * Types into a mounted search field, with fake timers and a fake service, and checks what it
 * offers and which client id it holds. The first test follows one choice through several later
 * texts, and the second looks at the list itself. Each search needs the field to be focused first
 * and the fake clock to move on after typing.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import ClientSearch from './ClientSearch.vue'

const find = (text: string) => `GET api/v2/manager/clients/search?&query=${text}&filter=up_balansea_identifier`

it('offers whomever the service finds, and keeps the chosen client until the text means somebody else', async () => {
  vi.useFakeTimers()
  const sent = fakeService({
    [find('7')]: { data: [{ id: 5, name: 'Eva Malá' }] },
    [find('E')]: { data: [] },
  })
  // The update handler stands in for a parent's v-model and hands the id back as a prop. It reads
  // `field`, so it may run only once `mount` has returned.
  const field = mount(ClientSearch, {
    props: {
      filter: 'up_balansea_identifier' as const,
      'onUpdate:clientModelId': (clientModelId) => field.setProps({ clientModelId }),
    },
    attachTo: document.body,
  })
  const input = field.get('input')
  const type = async (text: string) => {
    await input.setValue(text)
    await vi.advanceTimersByTimeAsync(500)
    await flushPromises()
  }

  await input.trigger('focus')
  await type('7')
  const option = [...document.querySelectorAll<HTMLElement>('.v-list-item')].find(
    (one) => one.textContent === 'Eva Malá',
  )
  option!.click()
  await vi.advanceTimersByTimeAsync(500)
  // Choosing replaces the typed 7 with the client's name.
  expect([field.emitted('selected'), field.props('clientModelId'), input.element.value]).toEqual([
    [[5, { id: 5, name: 'Eva Malá' }]],
    5,
    'Eva Malá',
  ])

  // "Eva" begins the chosen name and keeps id 5, while "E" alone drops it. Neither sends a
  // request, so the count stays at the one for "7".
  await type('Eva')
  expect(field.props('clientModelId')).toBe(5)
  await type('E')
  expect([field.props('clientModelId'), sent.length]).toEqual([null, 1])

  await field.setProps({ clientModelId: null })
  await type('7')
  document.querySelector<HTMLElement>('.v-list-item')!.click()
  await vi.advanceTimersByTimeAsync(500)
  expect(field.props('clientModelId')).toBe(5)
  // "Eva Nová" departs from "Eva Malá", so the id is dropped and a new search goes out, with the
  // space and the accent percent-encoded.
  await type('Eva Nová')
  expect(field.props('clientModelId'), 'the field names somebody else').toBe(null)
  expect(sent.at(-1)!.call).toBe(find('Eva%20Nov%C3%A1'))
})

it('tells two clients of the same name apart, and says when there is nobody', async () => {
  vi.useFakeTimers()
  const namesakes = ['eva@mail.example', 'mala@mail.example'].map((email, id) => ({ id, name: 'Eva Malá', email }))
  fakeService({
    'GET api/v2/manager/clients/search?&query=x': { data: [] },
    'GET api/v2/manager/clients/search?&query=Eva': { data: namesakes },
  })
  const input = mount(ClientSearch, { attachTo: document.body }).get('input')
  const offeredFor = async (text: string) => {
    await input.setValue(text)
    await vi.advanceTimersByTimeAsync(500)
    await flushPromises()
    return [...document.querySelectorAll('.v-list-item')].map((one) => one.textContent)
  }

  await input.trigger('focus')
  expect(await offeredFor('x')).toEqual(['No data'])
  // The e-mail follows the name without a blank, since `textContent` joins the elements directly.
  expect(await offeredFor('Eva')).toEqual(['Eva Maláeva@mail.example', 'Eva Malámala@mail.example'])
})

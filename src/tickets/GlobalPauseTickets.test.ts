import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import GlobalPauseTickets from './GlobalPauseTickets.vue'

const find = (name: string) =>
  [...document.querySelectorAll('button')].find((one) =>
    [one.textContent!.trim(), one.getAttribute('aria-label')].includes(name),
  )
const press = async (name: string) => {
  find(name)!.click()
  await flushPromises()
}

it.each([
  ['Bulk suspension of memberships', 0],
  ['Bulk membership renewal', 1],
])('"%s" does just that, and isn’t offered again when only the answer was lost', async (name, activate) => {
  let paused = 4
  const sent = fakeService({
    'GET api/v2/manager/clients/tickets/paused/count': () => ({
      data: { clients_with_paused_tickets: paused, clients_without_paused_tickets: 9 - paused },
    }),
    'POST api/v2/manager/clients/tickets/active/change': () => {
      paused = activate ? 0 : 9
      return 'silence'
    },
  })
  mount(GlobalPauseTickets, { attachTo: document.body })
  await press('Membership')
  await press(name)
  await press('Confirm')
  expect(sent.find(({ call }) => call.startsWith('POST'))!.body).toEqual({ activate })
  expect(find(name)).toBeUndefined()
})

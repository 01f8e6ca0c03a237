import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import { t, type TextKey } from '@/platform/texts'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { flagToText, statusToColor, statusToText, useBeepAction } from './beeps'

it.each<[status: string, rules: string[], flags: string[], text: TextKey, color: string]>([
  ['active', [], [], 'membership_active', '#2E7D32'],
  ['active', ['morning'], [], 'membership_active', '#B85C00'],
  ['active', ['morning'], ['noticket'], 'no_ticket', '#FFEB3B'],
  ['notActive', [], [], 'membership_unactive', '#C62828'],
  ['sauna', [], [], 'enter_necessary_information', '#1565C0'],
])('shows a check-in with status %s, rules %j and flags %j', (status, rules, flags, text, color) => {
  expect([statusToText(status, flags), statusToColor(status, rules, flags)]).toEqual([t(text), color])
})

it.each([
  ['notpaid:12.50', 'Unpaid 12,50 EUR'],
  ['lastenter', 'Last check-in'],
  ['something_new', undefined],
])('reads the flag %s', (flag, text) => {
  useRoot().myGym = { currency: 'EUR' } as Gym
  expect(flagToText(flag)).toBe(text)
})

it.each([
  ['productselect', 'showGlobalProducts', ['beep', 5, 'Eva', 'client', null, [{ id: 1 }]]],
  ['ticketselect', 'showTicketSelect', [9, 5, 'Eva']],
  ['solarium', 'showModuleSelect', [9, 5, 'Eva', 'solarium']],
  ['notActive', '/gym/clients/5', undefined],
])('a click on a check-in with status %s leads to %s', async (status, target, payload) => {
  const opened = vi.fn()
  bus.on('*', opened)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  const push = vi.spyOn(router, 'push')
  let act!: ReturnType<typeof useBeepAction>
  mount({ setup: () => void (act = useBeepAction()), render: () => null }, { global: { plugins: [router] } })

  act({ status, pip_id: 9, user: { id: 5, name: 'Eva' }, products: [{ id: 1 }] })
  if (payload) expect(opened.mock.calls).toEqual([[target, payload]])
  else expect(push.mock.calls).toEqual([[target]])
})

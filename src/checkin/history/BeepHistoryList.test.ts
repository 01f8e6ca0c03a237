import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import BeepHistoryList from './BeepHistoryList.vue'

const beep = {
  id: 1,
  pip_id: 9,
  user: { id: 5, name: 'Eva' },
  inout: 'in',
  status: 'ticketselect',
  created_at: '2026-03-02 10:00:00',
  flags: ['noticket', 'notpaid:12.5'],
  appliedRules: [],
  foreign_ticket: 1,
  note: 'Knee',
  notes: ['Towel', 'Late'],
}

it('shows the day of the address, asks for what is missing, and never shows one day under the date of another', async () => {
  let locker_number = 24
  fakeService({
    'GET api/v2/manager/beep/history/2026-03-02': () => ({ data: { beeps: [{ ...beep, locker_number }] } }),
    'GET api/v2/manager/beep/history/2026-03-03': { status: 422 },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/?navigation=beeps-history&date=2026-03-02')
  const list = mount(BeepHistoryList, { global: { plugins: [router] } })
  await flushPromises()
  const row = list.get('tbody tr')
  expect(row.text()).toContain('Enter the required information')
  expect(row.text()).toContain('Unpaid 12,5')
  expect(row.get('.corner-count').text()).toBe('3')

  const choice = vi.fn()
  bus.on('showTicketSelect', choice)
  await row.get('.beep-standing button').trigger('click')
  expect(choice.mock.calls).toEqual([[[9, 5, 'Eva']]])

  locker_number = 31
  bus.emit('lockerChanged', [5, 31])
  await flushPromises()
  expect(list.get('tbody tr').text()).toContain('31')

  await router.push('/?navigation=beeps-history&date=2026-03-03')
  await flushPromises()
  expect(list.text()).not.toContain('Eva')
})

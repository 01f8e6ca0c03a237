import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService, type Reply } from '@/../tests/fakeService'
import { bus } from '@/platform/bus'
import TicketMembershipsWrapper from './TicketMembershipsWrapper.vue'

const instalment = {
  id: 1,
  client_id: 7,
  ticket_id: 3,
  identifier: '100701',
  payment_at: '2026-12-19',
  paid_at: null,
  amount: 29,
  status: 'retry_failed',
  tries: 3,
  payable_type: null,
}
const answer = (total: number, rows: object[]): Reply => ({
  data: {
    payments: { data: rows, total: 95 },
    global_stats: { total_payments_amount: total, total_due_payments_amount: 0, total_paid_payments_amount: 0 },
  },
})
const call = (page: number, from: string, to: string, sort = '') =>
  `GET api/v2/owner/membership-payments?page=${page}&per_page=30&sort_by=${sort}&sort_desc=${sort ? '' : 'true'}&date_from=${from}&date_to=${to}`

async function open(answers: Parameters<typeof fakeService>[0], address = '/') {
  vi.setSystemTime(new Date('2026-12-20T12:00:00'))
  const sent = fakeService(answers)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push(address)
  const list = mount(TicketMembershipsWrapper, {
    props: { dateFrom: '2026-12-01', dateTo: '2026-12-31' },
    global: { plugins: [router] },
  })
  await flushPromises()
  return { list, calls: () => sent.map((request) => request.call) }
}

it('marks only instalments that are overdue for a membership in use', async () => {
  const rows = [
    instalment,
    { ...instalment, id: 2, ticket_id: null },
    { ...instalment, id: 3, paid_at: '2026-12-19 08:30:00', status: 'paid', payable_type: 'Kavoro\\Order' },
    { ...instalment, id: 4, payment_at: '2026-12-21' },
  ]
  const { list } = await open({ [call(1, '2026-12-01', '2026-12-31')]: answer(1234.5, rows) })
  const told = list.findAll('tbody tr').map((row) => [row.classes('payment-due'), row.text().includes('Overdue')])
  expect(told).toEqual([
    [true, true],
    [false, true],
    [false, false],
    [false, false],
  ])
  expect(list.text()).toContain('Retry failed (3x)')
  expect(list.text()).toContain('1234.50')
})

it('never shows the sums of another period, goes back to the first page, and asks only once at a time', async () => {
  let release!: (reply: Reply) => void
  const november = call(1, '2026-11-01', '2026-11-30')
  const { list, calls } = await open(
    {
      [call(3, '2026-12-01', '2026-12-31')]: answer(500, [instalment]),
      [november]: () => new Promise<Reply>((resolve) => (release = resolve)),
      [call(1, '2026-11-01', '2026-11-30', 'amount')]: answer(300, [instalment]),
    },
    '/?page=3',
  )
  expect(list.text()).toContain('500.00')
  await list.setProps({ dateFrom: '2026-11-01', dateTo: '2026-11-30' })
  bus.emit('reloadMembershipPayments')
  await flushPromises()
  expect(list.text()).not.toContain('500.00')
  release(answer(300, [instalment]))
  await flushPromises()
  expect(list.text()).toContain('300.00')
  await list.findAll('th button')[1]!.trigger('click')
  await flushPromises()
  expect(calls().slice(1)).toEqual([november, call(1, '2026-11-01', '2026-11-30', 'amount')])
})

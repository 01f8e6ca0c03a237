import { afterAll, beforeAll, expect, it } from 'vitest'
import { askAs } from '../tests/ask'
import { sumOf } from './sales'
import { trend } from './sales-figures'
import { createService, type Service } from './server'
import { day } from './time'

let service: Service
let send: ReturnType<typeof askAs>

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  send = askAs(service)
})
afterAll(() => service.close())

const month = { date_from: day(-30), date_to: day() }
type Row = Record<string, number | string>
const total = (rows: Row[], key: string) => sumOf(rows.map((row) => Number(row[key])))

it('shows the same total of a month in the sales, the statistics, and the figures of staff and clients', async () => {
  const filter = { ...month, staff_id: null, payment_methods: [], per_page: 10_000 }
  const memberships = await send('POST manager/tickets/sales?page=1', filter)
  const bills = await send('POST manager/orders?page=1', { ...filter, only_unpaid_dotypay: false })
  const { stats_sold_tickets } = await send('POST owner/stats/basic', month)
  const { stats_by_employees: staff } = await send('POST owner/stats/employees', month)
  const clients = await Promise.all(
    service.gyms[0]!.clients.map(({ id }) => send(`POST manager/clients/${id}/stats`, month)),
  )
  const toNobody = bills.orders.filter(({ connectable }: { connectable: object | null }) => !connectable)

  expect(memberships.total).toBeGreaterThan(0)
  expect([
    parseFloat(stats_sold_tickets.ticketsSoldTotal),
    total(staff, 'total_ticket_sales'),
    sumOf(clients.map(({ ticket_sales }) => total(ticket_sales, 'discounted_price'))),
  ]).toEqual(Array(3).fill(memberships.total))
  expect([
    total(staff, 'total_product_sales'),
    sumOf([
      total(toNobody, 'total_price_discounted'),
      ...clients.map(({ sales }) => total(sales, 'discounted_price_total')),
    ]),
  ]).toEqual(Array(2).fill(bills.total))
})

it.each([
  [6, 5, 20, 'more'],
  [4, 5, 20, 'fewer'],
  [3, 0, 100, 'more'],
  [0, 0, 0, 'more'],
])('compares %i with %i of the period before', (current, former, percent, text) => {
  expect(trend(current, former)).toMatchObject({ percent, text })
})

it('shares out the money of classes among as many sign-ins as it counts', async () => {
  const { text_stats } = await send('POST owner/stats/events', { ...month, trainer_id: null, calendar_id: null })
  const { total_event_sign_ins: count, total_events_attendance_price: price } = text_stats
  expect(text_stats.attendance_average).toBe(Math.round((100 * price) / count) / 100)
})

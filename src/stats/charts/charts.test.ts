import { expect, it } from 'vitest'
import type { EmployeeStats, VisitsStat } from '@/store/stats'
import { attendanceOf } from './attendance'
import { employeesData, employeesTip, gendersOptions, occupationTip, typesData, visitsData, visitsTip } from './charts'

const visits = (created_at: string, men = 0, women = 0, men_clients = 0, women_clients = 0): VisitsStat => ({
  created_at,
  men,
  women,
  men_clients,
  women_clients,
})

it.each([
  ['hours of one day', ['2026-12-20 09:00:00', '2026-12-20 10:00:00'], ['09:00', '10:00']],
  ['days', ['2026-12-20 00:00:00', '2026-12-21 00:00:00'], ['20.12.2026', '21.12.2026']],
])('names %s on the axis of the visits', (_, times, labels) => {
  expect(visitsData(times.map((time) => visits(time))).labels).toEqual(labels)
})

it('draws thin bars for a day without visits, whose tooltips say 0', () => {
  const { datasets } = visitsData([visits('2026-12-20 00:00:00'), visits('2026-12-21 00:00:00', 1, 2, 3, 4)])
  expect(datasets.map(({ data }) => data)).toEqual([
    [0.2, 1],
    [0.2, 3],
    [0.2, 2],
    [0.2, 4],
    [0.2, 10],
  ])
  const tips = [0, 1].map((dataIndex) => visitsTip({ label: '', dataIndex, dataset: datasets[4]! }))
  expect(tips).toEqual(['Everyone: 0', 'Everyone: 10'])
})

it.each([
  [{ men: 3, women: 1 }, '75%'],
  [{ men: '385', women: '324' } as object, '54%'],
  [{ women: 10 }, '0%'],
  [{ men: 0, women: 0 }, '0%'],
])('tells the share of men: %j', (counts, share) => {
  expect(gendersOptions(counts, false).elements!.center!.text).toBe(share)
})

it('rounds the share of each type of membership by itself', () => {
  const { labels, datasets } = typesData({ period: 1, enters: 1, credit: 1 })
  expect({ labels, shares: datasets[0]!.data }).toEqual({
    labels: ['Period', 'Entries', 'Credit'],
    shares: [33, 33, 33],
  })
})

it('puts whoever sold the most first, also when amounts come as texts', () => {
  const employees = [
    { name: 'Eva', total_ticket_sales: '9.50' },
    { name: 'Jan', total_ticket_sales: '12.00' },
    { name: 'Ida', total_ticket_sales: 9.5 },
  ] as EmployeeStats[]
  const { labels, datasets } = employeesData(employees, 'total_ticket_sales')
  expect(labels).toEqual(['Jan', 'Eva', 'Ida'])
  expect(employeesTip({ label: 'Jan', dataIndex: 0, dataset: datasets[0]! })).toBe('Jan: 12 (39%)')
})

it('gives 0% as the share when all templates are empty', () => {
  expect(occupationTip({ label: 'Yoga', dataIndex: 0, dataset: { data: [0, 0] } })).toBe('Yoga: 0% (0%)')
})

it.each([
  [5, 20, '5 / 20 (25.00%)', 'text-error'],
  [6, 20, '6 / 20 (30.00%)', undefined],
  [16, 20, '16 / 20 (80.00%)', 'text-success'],
  [3, 0, '3 / 0', undefined],
])('colours %i sign-ins for %i places', (event_attendees_count, possible_attendees_count, text, color) => {
  const entry = { event_attendees_count, possible_attendees_count } as Parameters<typeof attendanceOf>[0]
  expect(attendanceOf(entry)).toEqual({ text, color })
})

import { expect, test } from 'vitest'
import { useRoot } from '@/store'
import { absenceData, absenceTip, attendanceData, salesData, salesTip, shareLabel, visitsData } from './charts'

test('the chart of visits names their total', () => {
  const visits = [2, 0, 5].map((count, index) => ({ date: `2026-12-0${index + 1}`, count }))
  expect(visitsData(visits)).toMatchObject({
    labels: ['01.12.2026', '02.12.2026', '03.12.2026'],
    datasets: [{ label: 'Attendance (Total 7)', data: [2, 0, 5] }],
  })
})

test('attendance is red below 40 %, blue below 70 %, else green', () => {
  const events = [39, 40, 69, 70].map((attendance_percent) => ({ title: 'Yoga', attendance_percent }))
  expect(attendanceData(events).datasets[0]!.backgroundColor).toEqual(['#E0013F', '#2196F3', '#2196F3', '#4CAF50'])
})

test('absence is told as a share of all sign-ins', () => {
  expect([shareLabel(1, 4), shareLabel(3, 4), shareLabel(0, 4)]).toEqual(['25.00%', '75.00%', ''])
  const [dataset] = absenceData({ absent: 1, present: 2 }).datasets
  expect(absenceTip({ label: 'Absent', raw: 1, dataset: dataset! })).toBe('Absent: 1 (33%)')
})

test('a product tells how much money it made', () => {
  useRoot().myGym = { currency: 'CZK' } as never
  const [dataset] = salesData([{ name: 'Water', count: 3, sum: 45 }]).datasets
  expect(salesTip({ raw: 3, dataset: dataset!, dataIndex: 0 })).toBe('3x (45.00\u00a0Kč)')
})

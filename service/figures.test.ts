import { expect, it } from 'vitest'
import { eventStats } from './class-figures'
import { createGyms } from './demo/gyms'
import { trend } from './sales-figures'
import { day } from './time'

it.each([
  [6, 5, 20, 'more'],
  [4, 5, 20, 'fewer'],
  [3, 0, 100, 'more'],
  [0, 0, 0, 'more'],
])('compares %i with %i of the period before', (current, former, percent, text) => {
  expect(trend(current, former)).toMatchObject({ percent, text })
})

it('shares out the money of classes among as many sign-ins as it counts', () => {
  const period = { date_from: day(-14), date_to: day(), trainer_id: null, calendar_id: null }
  const { text_stats: figures } = eventStats(createGyms()[0]!, period)
  const { total_event_sign_ins: count, total_events_attendance_price: price } = figures
  expect(figures.attendance_average).toBe(Math.round((100 * price) / count) / 100)
})

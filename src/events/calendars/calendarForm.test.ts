import { expect, it } from 'vitest'
import { maximumOf } from './calendarForm'

it.each([
  { typed: null, stored: 20, biggest: 12, sent: null },
  { typed: 5, stored: null, biggest: 12, sent: 12 },
  { typed: 30, stored: 5, biggest: 12, sent: 30 },
  { typed: 0, stored: 0, biggest: 12, sent: null },
  { typed: 0, stored: 5, biggest: 12, sent: 12 },
  { typed: 5, stored: null, biggest: null, sent: 5 },
])('stores $typed in place of $stored as $sent when the biggest event holds $biggest', (row) => {
  expect(maximumOf(row.typed, row.stored, row.biggest)).toBe(row.sent)
})

import { expect, it } from 'vitest'
import type { EmployeeStats } from '@/store/stats'
import { rankColor } from './employees'

it.each([
  ['the most and the least', [5, 4, 3], ['green', '-', 'red']],
  ['who tie', ['2', 2, 1], ['green', 'green', 'red']],
  ['texts by their size', ['10', '9'], ['green', 'red']],
  ['nobody for having none', [0, 0], ['red', 'red']],
])('marks %s', (_, counts, colors) => {
  const all = counts.map((total_tickets_charged) => ({ total_tickets_charged })) as EmployeeStats[]
  const names: Record<string, string> = { 'text-success': 'green', 'text-error': 'red' }
  expect(all.map((one) => names[rankColor(one, all, 'total_tickets_charged') ?? ''] ?? '-')).toEqual(colors)
})

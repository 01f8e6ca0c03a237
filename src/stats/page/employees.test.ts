import { expect, it } from 'vitest'
import type { EmployeeStats } from '@/store/stats'
import { rankColor } from './employees'

it.each([
  ['the highest and the lowest figure', [5, 4, 3], ['green', '-', 'red']],
  ['everybody with the same highest figure', ['2', 2, 1], ['green', 'green', 'red']],
  ['figures that come as texts by their value', ['10', '9'], ['green', 'red']],
  ['nobody green if all have 0', [0, 0], ['red', 'red']],
])('marks %s', (_, counts, colors) => {
  const all = counts.map((total_tickets_charged) => ({ total_tickets_charged })) as EmployeeStats[]
  const names: Record<string, string> = { 'text-success': 'green', 'text-error': 'red' }
  expect(all.map((one) => names[rankColor(one, all, 'total_tickets_charged') ?? ''] ?? '-')).toEqual(colors)
})

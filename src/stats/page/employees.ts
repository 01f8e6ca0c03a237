import type { EmployeeStats } from '@/store/stats'
import type { EmployeeFigure } from '../charts/charts'

const valuesOf = (all: EmployeeStats[], figure: EmployeeFigure) => all.map((one) => Number(one[figure]))

/** Nobody has less. */
export const hasLeast = (employee: EmployeeStats, all: EmployeeStats[], figure: EmployeeFigure) =>
  valuesOf(all, figure).every((value) => value >= Number(employee[figure]))

/** Green for who has the most, if there is anything to count, red for who has the least. Who tie share the colour. */
export function rankColor(employee: EmployeeStats, all: EmployeeStats[], figure: EmployeeFigure, count = figure) {
  const hasMost = valuesOf(all, figure).every((value) => value <= Number(employee[figure]))
  if (hasMost && Number(employee[count]) > 0) return 'text-success'
  return hasLeast(employee, all, figure) ? 'text-error' : undefined
}

import type { EmployeeStats } from '@/store/stats'
import type { EmployeeFigure } from '../charts/charts'

const valuesOf = (all: EmployeeStats[], figure: EmployeeFigure) => all.map((one) => Number(one[figure]))

/** Whether nobody has less. */
export const hasLeast = (employee: EmployeeStats, all: EmployeeStats[], figure: EmployeeFigure) =>
  valuesOf(all, figure).every((value) => value >= Number(employee[figure]))

/**
 * Green for the highest figure, unless it counts nothing, and red for the lowest. People with the same figure share the
 * colour.
 */
export function rankColor(employee: EmployeeStats, all: EmployeeStats[], figure: EmployeeFigure, count = figure) {
  const hasMost = valuesOf(all, figure).every((value) => value <= Number(employee[figure]))
  if (hasMost && Number(employee[count]) > 0) return 'text-success'
  return hasLeast(employee, all, figure) ? 'text-error' : undefined
}

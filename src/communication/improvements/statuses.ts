import type { ImprovementStatus } from '@/store/improvements'

/** What the operators make of a suggestion, in the order in which they choose it. */
export const statuses: Record<ImprovementStatus, { color?: string; isOver?: boolean }> = {
  unhandled: {},
  in_progress: { color: 'blue' },
  long_term_idle: { color: 'error' },
  forbidden: { color: 'error', isOver: true },
  finished: { color: 'success', isOver: true },
}

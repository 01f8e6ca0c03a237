import type { ImprovementStatus } from '@/store/improvements'

/** The states of a suggestion, in the order in which operators choose them. */
export const statuses: Record<ImprovementStatus, { color?: string; isOver?: boolean }> = {
  unhandled: {},
  in_progress: { color: 'blue' },
  long_term_idle: { color: 'error' },
  forbidden: { color: 'error', isOver: true },
  finished: { color: 'success', isOver: true },
}

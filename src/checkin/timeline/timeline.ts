import type { Beep } from '@/store/beeps'

/** Puts what was pushed at the head of a list, in place of the older record of the same check-in. */
export const putFirst = (beeps: Beep[], pushed: Beep) => [
  pushed,
  ...beeps.filter(({ pip_id }) => pip_id !== pushed.pip_id),
]

const CHOICES = new Set(['productselect', 'ticketselect', 'sauna', 'solarium'])
/** Whether a check-in waits for what only the desk can choose. */
export const isWaiting = ({ status }: Pick<Beep, 'status'>) => CHOICES.has(status)

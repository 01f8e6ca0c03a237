import { t } from '@/core/texts'
import type { Beep } from '@/store/beeps'

/**
 * Puts what was pushed at the head of a list, in place of the older record of the same check-in. A way out also ends the
 * visit that began before it.
 */
export function putFirst(beeps: Beep[], pushed: Beep) {
  const ends = ({ inout, user, created_at }: Beep) =>
    pushed.inout === 'out' && inout === 'in' && user.id === pushed.user.id && created_at <= pushed.created_at
  const others = beeps.filter(({ pip_id }) => pip_id !== pushed.pip_id)
  return [pushed, ...others.map((beep) => (ends(beep) ? { ...beep, pip_link: pushed.pip_id } : beep))]
}

const CHOICES = new Set(['productselect', 'ticketselect', 'sauna', 'solarium'])
/** Whether a check-in waits for what only the desk can choose. Once somebody has left, it doesn't any more. */
export const isWaiting = ({ status, inout, pip_link }: Pick<Beep, 'status' | 'inout' | 'pip_link'>) =>
  CHOICES.has(status) && !(inout === 'in' && pip_link)

export const isRefused = ({ status, flags }: Pick<Beep, 'status' | 'flags'>) =>
  status === 'notActive' || flags.includes('noticket')

/** What the desk should know about somebody who comes in. */
export const notesOf = ({ note, notes }: Pick<Beep, 'note' | 'notes'>) =>
  [note, ...(notes ?? [])].filter((text): text is string => Boolean(text))

/** The sign beside a verdict's words. */
export function verdictIcon({ status, flags, appliedRules }: Pick<Beep, 'status' | 'flags' | 'appliedRules'>): string {
  if (flags.includes('noticket')) return 'mdi-card-off-outline'
  if (status === 'notActive') return 'mdi-close-circle'
  if (status !== 'active') return 'mdi-help-circle'
  return appliedRules.length ? 'mdi-alert-circle' : 'mdi-check-circle'
}

/** Whose the membership is, when it isn't simply the client's own. */
export function markOf(beep: Beep) {
  if (beep.foreign_ticket) return { icon: 'mdi-crown-outline', text: t('ticket_active_in_franchise_gym') }
  if (beep.shared_ticket) return { icon: 'mdi-share-variant', text: t('shared_ticket') }
  if (beep.multisport_visit_uuid)
    return { provider: 'multisport', text: `MultiSport - ${beep.multisport_visit_uuid}` } as const
  if (beep.up_balansea_visit_uuid)
    return { provider: 'upBalansea', text: `UP Balansea - ${beep.up_balansea_visit_uuid}` } as const
  return undefined
}

/** The locker of a visit that has one. */
export const lockerOf = ({ user, locker_group, locker_number }: Beep) => ({
  group: locker_group!,
  gender: user.gender,
  number: locker_number!,
})

import { isSame } from '@/core/utilities'
import { complete } from '@/platform/http'
import { t } from '@/platform/texts'
import { blankBeep, type Beep } from '@/store/beeps'

/**
 * Puts a pushed check-in first in the list, in place of its older record. A check-out also ends the visit that began
 * before it.
 */
export function putFirst(beeps: Beep[], pushed: Beep) {
  const ends = ({ inout, user, created_at }: Beep) =>
    pushed.inout === 'out' && inout === 'in' && user.id === pushed.user.id && created_at <= pushed.created_at
  const others = beeps.filter(({ pip_id }) => pip_id !== pushed.pip_id)
  return [
    complete(pushed, blankBeep),
    ...others.map((beep) => (ends(beep) ? { ...beep, pip_link: pushed.pip_id } : beep)),
  ]
}

const CHOICES = new Set(['productselect', 'ticketselect', 'sauna', 'solarium'])
/**
 * Whether a check-in waits for what only the desk can choose. Once somebody has left, or was deleted, it doesn't any
 * more.
 */
export const isWaiting = ({ status, inout, pip_link, user }: Pick<Beep, 'status' | 'inout' | 'pip_link' | 'user'>) =>
  CHOICES.has(status) && !(inout === 'in' && pip_link) && Boolean(user.id)

export const isRefused = ({ status, flags }: Pick<Beep, 'status' | 'flags'>) =>
  status === 'notActive' || flags.includes('noticket')

/** What the desk should know about somebody who comes in. */
export const notesOf = ({ note, notes }: Pick<Beep, 'note' | 'notes'>) =>
  [note, ...notes].filter((text): text is string => Boolean(text))

/** The icon beside the words that say whether somebody may come in. */
export function verdictIcon({ status, flags, appliedRules }: Pick<Beep, 'status' | 'flags' | 'appliedRules'>): string {
  if (flags.includes('noticket')) return 'mdi-card-off-outline'
  if (status === 'notActive') return 'mdi-close-circle'
  if (status !== 'active') return 'mdi-help-circle'
  return appliedRules.length ? 'mdi-alert-circle' : 'mdi-check-circle'
}

/** Where the membership comes from, if it isn't the client's own: another gym, another client or a benefit card. */
export function markOf(beep: Beep) {
  if (beep.foreign_ticket) return { icon: 'mdi-crown-outline', text: t('ticket_active_in_franchise_gym') }
  if (beep.shared_ticket) return { icon: 'mdi-share-variant', text: t('shared_ticket') }
  if (beep.multisport_visit_uuid)
    return { provider: 'multisport', text: `MultiSport - ${beep.multisport_visit_uuid}` } as const
  if (beep.up_balansea_visit_uuid)
    return { provider: 'upBalansea', text: `UP Balansea - ${beep.up_balansea_visit_uuid}` } as const
  return undefined
}

/** Whether two clients who are inside seem to have one locker. */
export const hasSameLocker = (one: Beep, other: Beep) =>
  one.user.id !== other.user.id &&
  [one, other].every(({ inout, pip_link, locker_number }) => inout === 'in' && !pip_link && locker_number) &&
  isSame(lockerOf(one), lockerOf(other))

/** The locker of a visit that has one. */
export const lockerOf = ({ user, locker_group, locker_number }: Beep) => ({
  group: locker_group!,
  gender: user.gender,
  number: locker_number!,
})

import type { InjectionKey } from 'vue'
import { written } from '@/core/formats'
import { hasText, t } from '@/platform/texts'
import type { ActivityData, ClientActivity } from '@/store/client-activities'

export type ActivityOf<Action extends keyof ActivityData> = Extract<ClientActivity, { action: Action }>

/** Whose timeline it is. The entries name their client only in lists of many. */
export const ownerKey: InjectionKey<() => number> = Symbol('owner')

/** Only entries of the same kind have ids of their own. */
export const keyOf = ({ action, id }: ClientActivity) => `${action} ${id}`

/** A card's number. If only the id of its chip is known, `words` replace it, since that id means nothing to people. */
export const cardName = (card: string, words: string) => (Number.isNaN(Number.parseInt(card)) ? words : card)

/** How far a credit went up or down; nothing when it began or ended at zero. */
export function creditChange(from: number | string, to: number | string) {
  const difference = Number(to) - Number(from)
  if (!Number(from) || !Number(to)) return ''
  return `(${difference > 0 ? '+' : ''}${difference.toFixed(2)})`
}

/** The service gives the group's name in one of these two fields. */
export const lockerGroupOf = ({ group_name, locker_name }: ActivityData['locker:change']) =>
  group_name ?? locker_name ?? ''

export const recordedBy = ({ logged_by, logged_by_id }: Pick<ClientActivity, 'logged_by' | 'logged_by_id'>) =>
  logged_by_id || !logged_by ? logged_by : t(`user_types.${logged_by as 'owner' | 'manager' | 'trainer' | 'client'}`)

/** What an online payment was for. */
export function paidFor({ type, name }: ActivityData['online_payment:create']) {
  const key = `stripe_connectables.${type}`
  return written`${t(hasText(key) ? key : 'stripe_connectables.undefined')} ${name}`
}

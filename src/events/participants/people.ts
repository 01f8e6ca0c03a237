import { formatMoney } from '@/core/formats'
import { t } from '@/platform/texts'
import type { GymEvent } from '@/store/events'
import type { ClientParticipant, NonClientParticipant, ParticipantGroup, SignIn } from '@/store/event-participants'

/** Somebody who is signed in: a client, or a visitor who isn't one. */
export interface Person {
  group: ParticipantGroup
  id: number
  name: string
  email: string | null
  phone: string | null
  /** What a client without an e-mail address signs in with. */
  username?: string | null
  categories: ClientParticipant['categories']
  /** The sum that the client owes. */
  arrears: number
  notes: ClientParticipant['notes']
  passcodes: ClientParticipant['passcodes']
  pivot: SignIn
}

export const personOfClient = ({
  id,
  user,
  categories,
  arrears,
  notes,
  passcodes,
  pivot,
}: ClientParticipant): Person => ({
  group: 'clients',
  id,
  name: user.name,
  email: user.email,
  phone: user.phone,
  username: user.username,
  categories: categories ?? [],
  arrears: (arrears ?? []).reduce((sum, { amount }) => sum + Number(amount), 0),
  notes: notes ?? [],
  passcodes: passcodes ?? [],
  pivot,
})

export const personOfVisitor = ({ id, name, email, phone_number, passcodes, pivot }: NonClientParticipant): Person => ({
  group: 'non_clients',
  id,
  name,
  email,
  phone: phone_number,
  categories: [],
  arrears: 0,
  notes: [],
  passcodes: passcodes ?? [],
  pivot,
})

/** Whether somebody has paid, or is just paying online. What they pay for can't be changed then. */
export const hasPaid = ({ pivot }: Person) => Boolean(pivot.paid) || pivot.stripe_payment_id === 'delete'

/** What somebody pays and gets, in words. */
export const termsOf = ({ pivot }: Person, currency: GymEvent['currency']) => [
  t(pivot.paid ? 'paid' : pivot.stripe_payment_id === 'delete' ? 'online_payment_in_progress' : 'unpaid'),
  pivot.ticket_name ?? t('no_ticket_sign_in'),
  formatMoney(pivot.price, currency),
  `${t('extra_attendees')} +${pivot.extra_attendees || 0}`,
  t(pivot.backup ? 'substitute' : 'signed_in'),
]

/** How reliably a client comes to what was reserved. */
export function attendanceScore({ total_reservations_count, unattended_reservations_count }: SignIn) {
  const total = Number(total_reservations_count) || 0
  const attended = total - (Number(unattended_reservations_count) || 0)
  const share = (100 / total) * attended
  const color = share > 90 ? 'text-success' : share > 80 ? 'text-warning' : 'text-error'
  return { text: `${attended} / ${total}`, color: total ? color : 'text-medium-emphasis' }
}

/** How many others somebody may bring: those whom they bring already, and as many more as there are free places. */
export function extraAttendeeChoices(
  { capacity, capacityUsed }: Pick<GymEvent, 'capacity' | 'capacityUsed'>,
  current: number,
) {
  const most = Math.max(Number(capacity) - Number(capacityUsed) + current, current)
  return Array.from({ length: most + 1 }, (_, count) => count)
}

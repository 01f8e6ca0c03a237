/*
 * Turns participants into rows of text and hands them to `printTable` with a heading and
 * translated columns. Attendance comes in as a callback, since for a course it depends on the
 * shown day and can't be read from the person alone.
 */
import dayjs from 'dayjs'
import { formatAmount } from '@/core/formats'
import { printTable } from '@/core/print'
import { t } from '@/platform/texts'
import type { Person } from './people'

/**
 * Takes flags of any type: null, undefined and 0 all print as "no".
 */
const yesNo = (is: unknown) => (is ? t('yes') : t('no'))

/**
 * The keys must match those in `columns` below. A visitor gets "-" as the ticket even if a ticket
 * name is set.
 */
const rowOf = ({ group, name, email, phone, pivot }: Person, isPresent: boolean) => ({
  name,
  email: email || '-',
  phone: phone || '-',
  present: yesNo(isPresent),
  date: dayjs(pivot.created_at).format('DD.MM. HH:mm'),
  extraAttendees: pivot.extra_attendees,
  ticket: (group === 'clients' && pivot.ticket_name) || '-',
  price: formatAmount(pivot.price),
  payment: yesNo(pivot.paid),
  substitute: yesNo(pivot.backup),
})

/** Prints the list of participants, such as for the door of the room. */
export function printParticipants(
  event: { name: string; start: string; end: string },
  people: Person[],
  isPresent: (person: Person) => boolean,
) {
  // Only the start carries a date, so an event past midnight prints just the time of its end.
  const [start, end] = [dayjs(event.start).format('DD.MM.YYYY HH:mm'), dayjs(event.end).format('HH:mm')]
  printTable({
    heading: [`${event.name} (${start} - ${end})`],
    rows: people.map((person) => rowOf(person, isPresent(person))),
    columns: [
      ['name', t('name')],
      ['email', t('email')],
      ['phone', t('phone_number')],
      ['present', t('present')],
      ['date', t('date')],
      ['extraAttendees', t('extra_attendees')],
      ['ticket', t('ticket')],
      ['price', t('price')],
      ['payment', t('payment')],
      ['substitute', t('substitute')],
    ],
  })
}

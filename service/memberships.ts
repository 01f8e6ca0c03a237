import { numberOf } from './calls'
import { wholeCredit, type Client, type Template, type Ticket } from './clients'
import type { Gym } from './gyms'
import { remove } from './lists'
import type { SaleItem } from './products'
import { cents } from './till'
import { day, dayOf, monthsLater, newId } from './time'
import { isValid } from './visits'

/** What a membership is made from: a template, or the values that staff typed, which have no id. */
export type Terms = Pick<Template, 'name' | 'type' | 'credit' | 'cost' | 'expiration_days'> & { id?: number }

const daysUntil = (date: string) => Math.round((Date.parse(date) - Date.parse(day())) / 86_400_000)

/** The days until the same day so many months later. */
const daysOf = (months: number) => daysUntil(dayOf(monthsLater(new Date(), months)))

/** Monthly, quarterly, half a year and a year, which templates write as the credit -1 to -4. */
export const automaticMonths = (credit: number): number | undefined => [1, 3, 6, 12][-credit - 1]

function creditOf(terms: Terms, months?: number | null) {
  const chosen = months || automaticMonths(Number(terms.credit))
  return terms.type === 'period' && chosen ? daysOf(chosen) : wholeCredit(terms)
}

/** Pauses a ticket until a day, or ends its pause. After the pause it is valid for as many days as it had left today. */
function schedule(ticket: Ticket, pausedTo: string | null, days: number) {
  const pause = pausedTo ? Math.max(-1, daysUntil(pausedTo)) : -1
  ticket.activates_at = pause < 0 ? null : pausedTo
  ticket.expires_at = days || ticket.type === 'period' ? day(pause + days) : null
}

/** How many days a pause takes from today on. */
export const pausedDays = ({ activates_at }: Ticket) => (activates_at ? Math.max(0, daysUntil(activates_at) + 1) : 0)

export const isPaused = ({ activates_at }: Ticket) => Boolean(activates_at && activates_at >= day())
export const pause = (ticket: Ticket, lastDay: string | null) => schedule(ticket, lastDay, ticket.credit)

/** Changes the credit. That of a period is its days, so its end moves as well. */
export function setCredit(ticket: Ticket, credit: number) {
  ticket.credit = cents(credit)
  ticket.full_credit = Math.max(ticket.full_credit, ticket.credit)
  if (ticket.type === 'period') pause(ticket, ticket.activates_at)
}

/** Lets a membership end after so many days. Today counts, and so do the days of a pause. */
export function setExpiration(ticket: Ticket, days: number | null) {
  const left = days && days - pausedDays(ticket)
  if (ticket.type === 'period') setCredit(ticket, left ?? ticket.credit)
  else schedule(ticket, ticket.activates_at, left ?? 0)
}

export interface Charge {
  /** The ticket that takes the credit, in place of a new one. */
  into?: Ticket
  /** The first day. */
  startsAt?: string | null
  /** How many months of an instalment plan. */
  months?: number | null
  /** Without credit, until a card pays it. */
  isEmpty?: boolean
  /** How it was sold, if it was. */
  sale?: Ticket['sale']
}

/** Gives a client a new membership, or renews one: what is left of it is added, if it stays of the same type. */
export function charge(
  gym: Gym,
  client: Client,
  terms: Terms,
  { into, startsAt, months, isEmpty, sale = null }: Charge = {},
): Ticket {
  const { id, name, type, cost, expiration_days } = terms
  const left = into && id && into.type === type ? into.credit : 0
  const added = isEmpty ? 0 : creditOf(terms, months)
  const credit = left + added
  const ticket: Ticket =
    into ??
    ({ id: newId(), client_id: client.id, gym_id: gym.id, shared_with: null } satisfies Partial<Ticket> as Ticket)
  Object.assign(ticket, { name, type, cost, credit, full_credit: credit, base_ticket_id: id ?? null })
  Object.assign(ticket, { sale, added, bought_by: client.id })
  const dayBefore = startsAt ? day(daysUntil(startsAt) - 1) : null
  schedule(ticket, dayBefore, type === 'period' ? credit : Number(expiration_days))
  if (!into) client.tickets.push(ticket)
  return ticket
}

const countOf = (lines: SaleItem[], { id }: Template) =>
  lines.reduce((sum, line) => (line.id === -id ? sum + (numberOf(line.count) || 1) : sum), 0)

/** Gives a client the memberships that are new on a bill, and takes back those that were taken off it. */
export function handOver(gym: Gym, client: Client, lines: SaleItem[], former: SaleItem[] = []) {
  for (const template of gym.templates) {
    const change = countOf(lines, template) - countOf(former, template)
    for (let count = change; count > 0; count--) charge(gym, client, template, { sale: 'bill' })
    for (let count = change; count < 0; count++) {
      const ticket = client.tickets.findLast(
        ({ sale, base_ticket_id }) => sale === 'bill' && base_ticket_id === template.id,
      )
      // One that was only renewed keeps what it had before.
      if (ticket && ticket.credit > ticket.added!) setCredit(ticket, ticket.credit - ticket.added!)
      else if (ticket) remove(client.tickets, ticket.id)
    }
  }
}

/** A list that templates keep as JSON. */
const listOf = (value: unknown): string[] =>
  typeof value === 'string' ? JSON.parse(value) : Array.isArray(value) ? value : []

/** A ticket as the screens read it. */
export function ticketRecord(gym: Gym, ticket: Ticket) {
  const template = gym.templates.find(({ id }) => id === ticket.base_ticket_id)
  return {
    ticket_membership_id: template?.ticket_membership_id ?? null,
    recurring_payment: template?.recurring_payment ?? null,
    ...ticket,
    activates_at: isPaused(ticket) ? ticket.activates_at : null,
    status: ticket.credit <= 0 ? 'empty' : isValid(ticket) ? 'active' : 'inactive',
    base: template ? { restrictions: listOf(template.restrictions) } : null,
  }
}

/** The memberships whose credit may pay for products. */
export const creditFor = (gym: Gym, { tickets }: Client) =>
  tickets.filter(
    (ticket) =>
      ticket.type === 'credit' &&
      isValid(ticket) &&
      !ticketRecord(gym, ticket).base?.restrictions.includes('block_items_sale'),
  )

/** What is left of a ticket, and what there was. A pass is told in entries here; its own fields hold money. */
export function counted({ type, credit, full_credit, cost }: Ticket) {
  const unit = type === 'enters' && cost ? cost : 1
  return { credit: cents(credit / unit), full_credit: cents(full_credit / unit) }
}

/** The tickets of others that a client may use, with the names of their holders. */
export const sharedTickets = (gym: Gym, clientId: number) =>
  gym.clients.flatMap(({ user, tickets }) =>
    tickets
      .filter(({ shared_with }) => shared_with === clientId)
      .map((ticket) => ({ ...ticketRecord(gym, ticket), pivot: { client_name: user.name } })),
  )

import { roundTwoDecimals } from '@/core/formats'
import { valuesOf, type Option } from '@/platform/http'
import type { Audience, RecipientType, SendType } from '@/store/communication'

/** A message that somebody is writing. */
export interface Draft {
  title: string
  /** Rich text. */
  text: string
  attachments: File[]
  connectable_id: number | ''
  connectable_type: 'event' | ''
  type: RecipientType | ''
  /** The ids of the chosen clients. */
  clients: number[]
  categories: number[]
  send_type: SendType
  csv_emails_file: File | null
}

export const recipientTypes = [
  'all_clients',
  'clients_from_csv',
  'clients_with_inactive_ticket',
  'clients_signed_in_to_an_event',
  'selected_clients',
  'selected_categories',
] as const satisfies RecipientType[]

/** Whether the message has a text and recipients. Without them the service can't tell what sending it would mean. */
export const isComplete = ({ text, type, clients, categories, csv_emails_file }: Draft) => {
  const isAddressed = {
    '': false,
    all_clients: true,
    clients_with_inactive_ticket: true,
    clients_signed_in_to_an_event: true,
    clients_from_csv: Boolean(csv_emails_file),
    selected_clients: clients.length > 0,
    selected_categories: categories.length > 0,
  }
  return Boolean(text) && isAddressed[type]
}

/** Who gets the message, and how, in the order in which the store takes it. */
export const audienceOf = (draft: Draft) =>
  valuesOf(
    ['connectable_id', 'connectable_type', 'type', 'clients', 'categories', 'send_type', 'csv_emails_file'],
    draft,
  ) as Audience

/** Files that are picked later are added. One with the same name replaces the earlier one. */
export const addFiles = (former: File[], picked: File[]) =>
  picked.length ? [...former.filter(({ name }) => !picked.some((file) => file.name === name)), ...picked] : []

/** In euro. */
export const SMS_PRICE = 0.06
/** In characters. */
export const LONGEST = 459
/** The lengths, in characters, at which a text needs one more SMS. */
const STEPS = [1, 160, 306]

/**
 * A rough price for a text as SMS. Its length includes the HTML tags; the check before sending shows the real price.
 */
export function estimateSms({ length }: string) {
  const count = STEPS.filter((step) => length >= step).length
  return { remaining: Math.max(LONGEST - length, 0), count, price: roundTwoDecimals(count * SMS_PRICE) }
}

/** Adds the e-mail address to names that several clients have. */
export function tellApart(clients: (Option & { email: string | null })[]): Option[] {
  const counts = new Map<string, number>()
  for (const { name } of clients) counts.set(name, (counts.get(name) ?? 0) + 1)
  return clients.map(({ id, name, email }) => ({
    id,
    name: counts.get(name)! > 1 && email ? `${name} (${email})` : name,
  }))
}

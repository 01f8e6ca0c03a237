import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import type { Address, Client, ClientBody, NewClientBody } from '@/store/clients'

dayjs.extend(customParseFormat)

/** What is typed about a client. */
export interface ClientValues {
  name: string
  email: string
  gender: 'man' | 'woman'
  /** Without the leading "+". */
  phone: string
  /** A day as "YYYY-MM-DD", nothing, or what was typed as long as it isn't a day. */
  born_at: string
  address: Address
  /** The ids. */
  categories: number[]
  period_bypass: 0 | 1
  geolocation_enabled: 0 | 1
  reservation_priority: 0 | 1
  note: string
}

/** What only a registration has. */
export interface NewClientValues extends ClientValues {
  card_number: string | null
  uuid: string | null
  ticket: number | null
  activates_at: string | null
}

const callingCodes: Record<string, string> = { sk: '421', cs: '420' }
export const callingCodeOf = (gymLocale = '') => callingCodes[gymLocale] ?? ''

export const newClient = (callingCode: string, periodBypass: boolean): NewClientValues => ({
  name: '',
  email: '',
  gender: 'man',
  phone: callingCode,
  born_at: '',
  address: { city: '', country: '', street: '', postal_code: '' },
  categories: [],
  period_bypass: periodBypass ? 1 : 0,
  geolocation_enabled: 1,
  reservation_priority: 0,
  note: '',
  card_number: '',
  uuid: null,
  ticket: null,
  activates_at: null,
})

export const valuesOfClient = ({ user, categories, note, ...client }: Client): ClientValues => ({
  name: user.name,
  email: user.email ?? '',
  gender: user.gender,
  phone: user.phone?.replace(/^[^+]*\+/, '') ?? '',
  born_at: user.born_at?.slice(0, 10) ?? '',
  address: { city: '', country: '', street: '', postal_code: '', ...user.address },
  categories: categories.map(({ id }) => id),
  period_bypass: client.period_bypass,
  geolocation_enabled: client.geolocation_enabled,
  reservation_priority: client.reservation_priority,
  note: note ?? '',
})

/** A day in the past as "YYYY-MM-DD"; any other text stays as it is. */
export function readBirthDate(text: string): string {
  const day = dayjs(text, 'DD.MM.YYYY', true)
  return day.isValid() && day.isBefore(dayjs()) ? day.format('YYYY-MM-DD') : text
}
export const isBirthDate = (value: string) => /^\d{4}-\d\d-\d\d$/.test(value)

/** The calling code alone is no number. */
function phoneOf(typed: string, callingCode: string) {
  const digits = typed.replace(/\s|^\s*\+/g, '')
  return digits && digits !== callingCode ? `+${digits}` : null
}

export function clientBody({ address, ...values }: ClientValues, callingCode: string): ClientBody {
  const { city, country, street, postal_code } = address
  return {
    ...values,
    ...{ city, country, street, postal_code },
    phone: phoneOf(values.phone, callingCode),
    born_at: isBirthDate(values.born_at) ? values.born_at : null,
  }
}

type Sale = Pick<NewClientBody, 'current' | 'payment_method' | 'dotypay_terminal_id' | 'print_receipt'>

export const newClientBody = (values: NewClientValues, callingCode: string, sale: Sale): NewClientBody => {
  const { email, ...person } = clientBody(values, callingCode)
  const { card_number, uuid, ticket, activates_at } = values
  return { ...person, ...sale, login_email: email, card_number, uuid, ticket, activates_at }
}

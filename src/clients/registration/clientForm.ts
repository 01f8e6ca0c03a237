import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import { birthdayFormat } from '@/core/rules'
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

/** The field shows a plus of its own. */
const withoutPlus = (phone: string | null) => phone?.replace(/^[^+]*\+/, '') ?? ''

export const valuesOfClient = ({ user, categories, note, ...client }: Client): ClientValues => ({
  name: user.name,
  email: user.email ?? '',
  gender: user.gender,
  phone: withoutPlus(user.phone),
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
  const isDay = text && birthdayFormat.every((rule) => rule(text) === true)
  return isDay ? dayjs(text, 'DD.MM.YYYY').format('YYYY-MM-DD') : text
}
export const isBirthDate = (value: string) => /^\d{4}-\d\d-\d\d$/.test(value)

/** In Slovakia and the Czech Republic, so many digits follow the calling code. */
const LOCAL_LENGTH = 9

/** Also leaves out the marks that nobody sees in a number of the phone's contacts, and the zero of "+421 (0)905". */
const digitsOf = (typed: string) =>
  typed
    .replace(/[\s\p{Cf}]/gu, '')
    .replace(/(\d)\(0\)/, '$1')
    .replace(/[()/.\p{Pd}]/gu, '')

/** A calling code and a number have together at least so many digits. */
const SHORTEST = 10

/**
 * Whether a number has to be typed with its calling code. If we don't know the calling code of the gym's country,
 * "601 234 567" would be stored as a number of another country.
 */
export function lacksCallingCode(typed: string, callingCode: string, stored: string | null = null) {
  const number = digitsOf(typed)
  if (callingCode || !number || number.startsWith('00') || number.includes('+')) return false
  return typed !== withoutPlus(stored) && (number.startsWith('0') || number.length < SHORTEST)
}

/**
 * Digits with the calling code, for a number as people in that country write it, too: "0920/123 456", "920 123 456".
 */
function fullPhone(typed: string, callingCode: string) {
  const digits = digitsOf(typed)
  const number = digits.slice(digits.lastIndexOf('+') + 1)
  // After the given calling code, people also type or paste a zero or a whole number. Only its length tells such a one
  // from a local number that begins with the same digits.
  const codes = Object.values(callingCodes).join('|')
  const local = number.replace(RegExp(`^${callingCode}(?=0|(${codes})\\d{${LOCAL_LENGTH}}$)`), '')
  if (local.startsWith('00')) return local.slice(2)
  if (!callingCode) return local
  if (local.startsWith('0')) return callingCode + local.slice(1)
  const lacksCode = local.length === LOCAL_LENGTH && !digits.includes('+') && !local.startsWith(callingCode)
  return lacksCode ? callingCode + local : local
}

/** The calling code alone is no number. */
function phoneOf(typed: string, callingCode: string) {
  const digits = fullPhone(typed, callingCode)
  return digits && digits !== callingCode ? `+${digits}` : null
}

/** `stored` is the phone number of the record: one that nobody has touched stays as it is. */
export function clientBody(
  { address, ...values }: ClientValues,
  callingCode: string,
  stored: string | null = null,
): ClientBody {
  const { city, country, street, postal_code } = address
  return {
    ...values,
    ...{ city, country, street, postal_code },
    phone: values.phone === withoutPlus(stored) ? stored : phoneOf(values.phone, callingCode),
    born_at: isBirthDate(values.born_at) ? values.born_at : null,
  }
}

type Sale = Pick<NewClientBody, 'current' | 'payment_method' | 'dotypay_terminal_id' | 'print_receipt'>

export const newClientBody = (values: NewClientValues, callingCode: string, sale: Sale): NewClientBody => {
  const { email, ...person } = clientBody(values, callingCode)
  const { card_number, uuid, ticket, activates_at } = values
  return { ...person, ...sale, login_email: email, card_number, uuid, ticket, activates_at }
}

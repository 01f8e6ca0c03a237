import type { Gym } from './gyms'
import { accountOf, type Person } from './people'
import type { createSessions, Session } from './sessions'
import type { createSockets } from './sockets'

/**
 * What a test makes the service answer with instead. "silence" ends the connection, "waiting" keeps it for good, and
 * "page" is the page shell, which some web servers send in place of a file that they don't have.
 */
export type Answer = number | 'silence' | 'waiting' | 'page'

/** A running stand-in, as its calls and the tests know it. */
export interface Service {
  people: Person[]
  gyms: Gym[]
  sessions: ReturnType<typeof createSessions>
  sockets: ReturnType<typeof createSockets>
  /** Every call so far, for tests to look at. */
  requests: { method: string; path: string; body: unknown; headers: Headers }[]
  /** The links of the e-mails that the service would have sent. */
  mails: string[]
  /**
   * Makes every call whose path contains a text fail, until the returned function is called. If the text begins with
   * "/", the path has to begin with it, and the client's own files fail as well: "/" stops everything.
   */
  fail: (path: string, answer: Answer, body?: object) => () => void
  /** Pushes to everybody who works in a gym. */
  pushToGym: (gymId: number, kind: string, fields: object) => void
  url: string
  close: () => Promise<void>
}

/** What a request brings along. */
export interface Call {
  service: Service
  session: Session
  /** Who is signed in, and the gym of the account that the session works in. */
  person: Person
  gym: Gym
  params: Record<string, string>
  query: URLSearchParams
  headers: Headers
  // The shape of a body is checked by its keys alone; each handler knows what it reads.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any
}

/** Answers with a body, or with a whole response where status or headers matter. */
type Handler = (call: Call) => unknown

export interface Route {
  handle: Handler
  /** The body's keys as in `takes`. Without them the request has no body. */
  keys?: string
  /** Needs no sign-in. */
  isPublic?: boolean
}

/** A resource's calls by method and path, the path as the client writes it, with ":id" for a value. */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'} ${string}`, Handler | Route>

/**
 * A call with a body, whose keys must all be there and no others: `takes('name! email note?', …)`.
 * One with a "?" may be missing; one with a "!" must hold something, and staff are told when it doesn't.
 */
export const takes = (keys: string, handle: Handler): Route => ({ keys, handle })

/** A call that nobody needs to be signed in for. */
export const publicCall = (route: Handler | Route): Route => ({
  ...(typeof route === 'function' ? { handle: route } : route),
  isPublic: true,
})

/** Refuses a request as the service does: with messages for each field. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: object,
  ) {
    super(`refused with ${status}`)
  }
}

export const refuse = (errors: Record<string, string[]>, status = 422): never => {
  throw new Refusal(status, { errors })
}

const forbid = () => {
  throw new Refusal(403, { message: 'This action is unauthorized.' })
}

/** Operators count as owners. */
export function checkOwner(call: Call) {
  if (!['owner', 'admin'].includes(accountOf(call).type)) forbid()
}

export const forOwners =
  (handle: Handler): Handler =>
  (call) => {
    checkOwner(call)
    return handle(call)
  }

/** Calls for staff with a right, for owners who aren't denied it, and for operators. */
export const onlyWith = (right: string, denial: string | null, routes: Routes): Routes =>
  Object.fromEntries(
    Object.entries(routes).map(([name, route]) => {
      const { handle, ...rest } = typeof route === 'function' ? { handle: route } : route
      const check = (call: Call) => {
        const { type, permissions } = accountOf(call)
        const may = type === 'owner' ? !permissions.some((one) => one === denial) : permissions.includes(right)
        if (!may && type !== 'admin') forbid()
        return handle(call)
      }
      return [name, { ...rest, handle: check }]
    }),
  )

/** A number as staff type it, with a comma or a point. */
export const numberOf = (value: unknown) => Number(String(value ?? '').replace(',', '.'))

/** Discounts are whole percents. */
export function percentOf(value: unknown, key = 'discount_percent') {
  const percent = Number(value)
  return value !== '' && Number.isInteger(percent) && percent >= 0 && percent <= 100
    ? percent
    : refuse({ [key]: ['The discount must be a whole number between 0 and 100.'] })
}

const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean)

/** Reads the numbers of a body. If some are no numbers, all of these are refused at once. */
export function numbersOf(body: Record<string, unknown>, keys: string): Record<string, number> {
  const given = wordsOf(keys).filter((key) => key in body)
  const numbers = given.map((key): [string, number] => [key, numberOf(body[key])])
  const wrong = numbers.filter(([, number]) => Number.isNaN(number))
  if (wrong.length) refuse(Object.fromEntries(wrong.map(([key]) => [key, ['This must be a number.']])))
  return Object.fromEntries(numbers)
}

export function checkEmail(email: string) {
  if (!/^\S+@\S+\.\S+$/.test(email)) refuse({ email: [`${email} is no e-mail address.`] })
}

const isEmpty = (value: unknown) => String(value ?? '').trim() === ''

/** An unknown or missing key is a fault in the client's code, so it is answered by 400 and not by a message for staff. */
export function checkKeys(body: Record<string, unknown> = {}, keys = '') {
  const all = wordsOf(keys)
  const allowed = all.map((key) => key.replace(/[?!]$/, ''))
  const unknown = Object.keys(body).filter((key) => !allowed.includes(key))
  const missing = all.filter((key) => !/[?!]$/.test(key) && !(key in body))
  if (unknown.length || missing.length)
    throw new Refusal(400, {
      message: `service/resources/ names other keys for this call: unknown [${unknown.join(', ')}], missing [${missing.join(', ')}]`,
    })

  const empty = allowed.filter((key, index) => all[index]!.endsWith('!') && isEmpty(body[key]))
  if (empty.length)
    refuse(Object.fromEntries(empty.map((key) => [key, [`The ${key.replaceAll('_', ' ')} is required.`]])))
}

/** The answer to most changes. */
export const done = (text = 'Saved') => ({ messages: [[text]] })

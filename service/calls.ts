import type { Gym } from './demo/gyms'
import type { Person } from './demo/people'
import type { Service } from './server'
import type { Session } from './sessions'

/** What a request brings along. */
export interface Call {
  service: Service
  session: Session
  /** Who is signed in, and the gym of the current account. */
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
export type Handler = (call: Call) => unknown

export interface Route {
  handle: Handler
  /** The body's keys, those that may be missing with a "?". Without it the request has no body. */
  keys?: string[]
  /** Needs no sign-in. */
  isPublic?: boolean
}

/** A resource's calls by method and path, the path as the client writes it, with ":id" for a value. */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'} ${string}`, Handler | Route>

/** A call with a body: `takes('name note?', …)` refuses other keys, and a missing name. */
export const takes = (keys: string, handle: Handler): Route => ({ keys: keys.split(' '), handle })

/** A call that nobody needs to be signed in for. */
export const open = (route: Handler | Route): Route => ({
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

/** A key that a request must not have, or lacks: a mistake of the client, told as such. */
export function checkKeys(body: unknown, keys: string[] = []) {
  const given = body && typeof body === 'object' ? Object.keys(body) : []
  const allowed = keys.map((key) => key.replace('?', ''))
  const unknown = given.filter((key) => !allowed.includes(key))
  const missing = keys.filter((key) => !key.endsWith('?') && !given.includes(key))
  if (unknown.length || missing.length)
    throw new Refusal(400, { message: `unknown keys: ${unknown.join(', ')}; missing keys: ${missing.join(', ')}` })
}

/** What most changes answer with. */
export const done = (text = 'Saved') => ({ messages: [[text]] })

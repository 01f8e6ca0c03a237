import { randomBytes } from 'node:crypto'
import type { Context } from 'hono'
import { getCookie, setCookie } from 'hono/cookie'
import type { Person } from './people'

export interface Session {
  csrf: string
  personId?: number
  /** The account that the person has switched to on this device. */
  accountId?: number
  /** The operator who works as this person. */
  impersonatorId?: number
}

const SESSION_COOKIE = 'kavoro_session'
const secret = () => randomBytes(20).toString('hex')
const cookie = { path: '/', sameSite: 'Lax', maxAge: 86_400 } as const

/** Who is signed in: by the session cookie with its CSRF cookie, or by a bearer token. */
export function createSessions(people: Person[]) {
  const sessions = new Map<string, Session>()
  const tokens = new Map<string, Session>()

  const begin = (context: Context) => {
    const id = secret()
    const session: Session = { csrf: secret() }
    sessions.set(id, session)
    setCookie(context, SESSION_COOKIE, id, { ...cookie, httpOnly: true })
    setCookie(context, 'XSRF-TOKEN', session.csrf, cookie)
    return session
  }

  const bearer = (context: Context) => context.req.header('Authorization')?.replace('Bearer ', '')
  const ofCookie = (context: Context) => sessions.get(getCookie(context, SESSION_COOKIE) ?? '')
  const find = (context: Context) => {
    const token = bearer(context)
    return token ? tokens.get(token) : ofCookie(context)
  }

  return {
    find,
    /** Gives the cookies that a sign-in in the browser begins with, or renews those of a session that hasn't ended. */
    greet(context: Context) {
      const session = ofCookie(context)
      if (session) setCookie(context, 'XSRF-TOKEN', session.csrf, cookie)
      else begin(context)
    },
    person(context: Context) {
      const session = find(context)
      return people.find(({ id }) => id === session?.personId)
    },
    /** Whether a changing request comes from the client itself and not from another site. */
    isTrusted(context: Context) {
      const session = ofCookie(context)
      return Boolean(bearer(context) || (session && context.req.header('X-XSRF-TOKEN') === session.csrf))
    },
    /** Makes the CSRF tokens of all browsers invalid, as when a page wasn't used for hours. */
    renewCsrf() {
      for (const session of sessions.values()) session.csrf = secret()
    },
    /** Ends all sessions, as after a night. */
    expire() {
      for (const session of sessions.values()) delete session.personId
    },
    signIn(context: Context, person: Person) {
      const session = begin(context)
      session.personId = person.id
    },
    createToken(person: Person) {
      const token = secret()
      tokens.set(token, { csrf: '', personId: person.id })
      return token
    },
    signOut(context: Context) {
      const session = find(context)
      delete session?.personId
      delete session?.impersonatorId
      tokens.delete(bearer(context) ?? '')
    },
    /** Ends the work in a gym owner's name: the operator is signed in as themselves again. */
    stopImpersonating(context: Context) {
      const session = find(context)
      if (!session?.impersonatorId) return
      session.personId = session.impersonatorId
      delete session.impersonatorId
    },
    /** On how many browsers and apps somebody is signed in. */
    devices: ({ id }: Person) => ({
      sessions: [...sessions.values()].filter(({ personId }) => personId === id).length,
      tokens: [...tokens.values()].filter(({ personId }) => personId === id).length,
    }),
    /** All sign-ins, so that a restart needn't end them. */
    save: () => JSON.stringify([[...sessions], [...tokens]]),
    restore(saved: string) {
      const [ofBrowsers, ofApps] = JSON.parse(saved) as [string, Session][][]
      for (const [id, session] of ofBrowsers!) sessions.set(id, session)
      for (const [token, session] of ofApps!) tokens.set(token, session)
    },
    signOutEverywhere({ id }: Person) {
      for (const session of sessions.values()) if (session.personId === id) delete session.personId
      for (const [token, { personId }] of tokens) if (personId === id) tokens.delete(token)
    },
  }
}

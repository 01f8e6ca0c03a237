import { sessionUrl } from '@/platform/config'
import { http, statusOf } from '@/platform/http'
import type { UserAnswer } from '@/store/users'
import { whoIsIn } from './tabs'

/** How a device stays signed in: by cookies in a browser, by a token in the phone app. */
export type Strategy = 'cookieSession' | 'kavoroLocal'

export interface Credentials {
  email: string
  password: string
  mobile_based?: boolean
}

declare module 'axios' {
  interface AxiosRequestConfig {
    /** The request is about who is signed in, so it is sent whoever that is. */
    changesPerson?: boolean
    /** Who was signed in when it was first sent. */
    sender?: string
  }
}

/** How long an answer may take before the service counts as down. */
const PATIENCE = 20_000

const asBrowser = {
  withCredentials: true,
  headers: {
    'X-Requested-With': 'XMLHttpRequest',
    'Content-Type': 'application/json',
    Accept: 'application/json',
  },
}
const optionsOf = (strategy: Strategy, timeout = PATIENCE) => ({
  ...(strategy === 'cookieSession' && asBrowser),
  timeout,
  changesPerson: true,
})
const address = (strategy: Strategy, path: string) => (strategy === 'cookieSession' ? `${sessionUrl}/${path}` : path)

/** The answer doesn't matter. It may be empty, or a page that the service redirects to. */
const anyAnswer = { responseType: 'text' } as const

// ---- The session's own endpoints ----

export const requestCsrfCookie = () =>
  http.get(`${sessionUrl}/sanctum/csrf-cookie`, { ...optionsOf('cookieSession'), ...anyAnswer })

export const requestSignIn = (strategy: Strategy, credentials: Credentials) =>
  http.post<{ token?: string }>(address(strategy, 'api/v2/login'), credentials, {
    ...optionsOf(strategy),
    harmless: true,
  })

export async function requestSignOut(strategy: Strategy, timeout?: number) {
  const options = { ...optionsOf(strategy, timeout), ...anyAnswer }
  await http.post(address(strategy, 'logout'), undefined, options).catch((error) => {
    if (statusOf(error) !== 401) throw error // 401: signed out already
  })
}

/**
 * To start sooner, `index.html` asks who is signed in while the scripts are still loading. This takes its answer, once.
 * It counts only if it comes in time and no other tab has signed in somebody else meanwhile.
 */
async function takeFirstAnswer(timeout: number) {
  const { user } = window.kavoro
  delete window.kavoro.user
  if (!user) return undefined
  // Until the first request ends, the browser holds back another one to the same address.
  setTimeout(user.giveUp, user.who === whoIsIn() ? timeout : 0)
  const answer = await user.answer
  const isMeant = user.who === whoIsIn() && (answer as UserAnswer | undefined)?.user
  return isMeant ? (answer as UserAnswer) : undefined
}

export async function requestUser(strategy: Strategy, timeout = PATIENCE): Promise<UserAnswer> {
  const first = await takeFirstAnswer(timeout / 2)
  if (first) return first
  const { data } = await http.get<UserAnswer>(address(strategy, 'api/v2/user'), optionsOf(strategy, timeout))
  if (!data?.user) throw new Error('The service named no user')
  return data
}

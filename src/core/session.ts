import { isAxiosError } from 'axios'
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { useRoot } from '@/store'
import { noteImpersonation, type User, type UserAnswer } from '@/store/users'
import { sessionUrl } from './config'
import { backup } from './database'
import { http, isOutage, statusOf } from './http'
import { cookies, storage } from './storage'
import { isSame } from './utilities'

export type Strategy = 'cookieSession' | 'kavoroLocal'

export interface Credentials {
  email: string
  password: string
  mobile_based?: boolean
}

const CSRF_COOKIE = 'XSRF-TOKEN'
const TOKEN_LIFETIME = 604_800_000
/** A service that keeps silent for so long is down. */
const PATIENCE = 20_000
/** While nothing else can be done: at the start, and when leaving. */
const SHORT_PATIENCE = 6_000

const asBrowser = {
  timeout: PATIENCE,
  withCredentials: true,
  headers: {
    'X-Requested-With': 'XMLHttpRequest',
    'Content-Type': 'application/json',
    Accept: 'application/json',
  },
}

/** A token that says itself when it ends does so; any other lasts a week. */
export function expiryOf(token: string, now = Date.now()): number {
  try {
    const claims = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    const { exp } = JSON.parse(atob(claims))
    if (typeof exp === 'number') return exp * 1000
  } catch {
    // not a JSON Web Token
  }
  return now + TOKEN_LIFETIME
}

/**
 * Who is signed in, and how: in a browser by the service's cookies (`cookieSession`), in the phone shell by a token
 * (`kavoroLocal`). An outage never ends a session; only the service's own refusal, an expired token or a person does.
 */
export const useSession = defineStore('auth', () => {
  const user = shallowRef<User | false | null>(null)
  const loggedIn = ref(false)
  const strategy = ref<Strategy>('cookieSession')
  const busy = ref(false)
  const signingOut = ref(false)
  /** The user was just fetched, and no layout has taken note yet. */
  let fresh = false
  /** Counts sign-ins and sign-outs: who was in before one says nothing about who is in now. */
  let turn = 0

  const tokenKey = (name = strategy.value) => `_token.${name}`
  const expiryKey = (name = strategy.value) => `_token_expiration.${name}`
  const token = () => storage.get<string | boolean>(tokenKey()) || undefined
  const isExpired = () => {
    const expiry = strategy.value === 'kavoroLocal' && storage.get<number | false>(expiryKey())
    return Boolean(expiry) && Date.now() >= Number(expiry)
  }

  /** Whether the device still holds what the active strategy signs in with. */
  function check() {
    if (!token()) return false
    return strategy.value === 'kavoroLocal' ? !isExpired() : cookies.get(CSRF_COOKIE) !== undefined
  }

  /**
   * The gym that everybody reads follows the signed-in account; nobody's sign-out empties it. What says the same is no
   * change: whoever follows it would ask the service anew, and a refusal there has the user fetched again.
   */
  function setUser(next: User | false) {
    if (next) {
      const root = useRoot()
      const gym = next.account?.gym ?? null
      const settings = gym?.gymSettings ?? {}
      if (!isSame(root.gymSettings, settings)) root.gymSettings = settings
      if (!isSame(root.myGym, gym)) root.myGym = gym
    }
    if (!isSame(user.value, next)) user.value = next
    loggedIn.value = Boolean(next) && check()
  }

  function reset() {
    if (strategy.value === 'cookieSession') cookies.remove(CSRF_COOKIE)
    storage.set(tokenKey(), false)
    storage.set(expiryKey(), false)
    storage.setLocal('session', null)
    fresh = false
    setUser(false)
  }

  // ---- The copy of the user that bridges an outage: it counts only within the session that stored it. ----

  async function remember(next: User) {
    const id = storage.getLocal<number>('session') ?? Date.now()
    storage.setLocal('session', id)
    storage.setLocal('activeUser', next)
    await backup.set('authUser', next)
    await backup.set('authUserSession', id) // only now: it vouches for the copy
  }

  async function recall(): Promise<User | undefined> {
    const id = storage.getLocal('session')
    if (!id || (await backup.get('authUserSession')) !== id) return undefined
    const stored = await backup.get<User>('authUser')
    return !user.value || user.value.id === stored?.id ? stored : undefined
  }

  // ---- A sign-out that the service never heard of, so that the next person doesn't get the last one's session. ----

  const requestCsrfCookie = () => http.get(`${sessionUrl}/sanctum/csrf-cookie`, asBrowser)

  async function requestSignOut(timeout = PATIENCE) {
    const isCookieSession = strategy.value === 'cookieSession'
    const options = { ...(isCookieSession ? asBrowser : {}), timeout }
    await http.post(isCookieSession ? `${sessionUrl}/logout` : 'logout', undefined, options).catch((error) => {
      if (statusOf(error) !== 401) throw error // 401: signed out already
    })
  }

  async function finishSignOut() {
    if (strategy.value !== 'cookieSession' || !storage.getLocal('pendingSignOut')) return
    await requestCsrfCookie()
    await requestSignOut()
    storage.setLocal('pendingSignOut', null)
  }

  // ---- The user ----

  async function requestUser(timeout = PATIENCE): Promise<UserAnswer> {
    const { data } = await (strategy.value === 'cookieSession'
      ? http.get<UserAnswer>(`${sessionUrl}/api/v2/user`, { ...asBrowser, timeout })
      : http.get<UserAnswer>('api/v2/user', { timeout }))
    if (!data?.user) throw new Error('The service named no user')
    return data
  }

  function accept(answer: UserAnswer) {
    remember(answer.user).catch((error) => console.error('No copy of the signed-in user', String(error)))
    noteImpersonation(answer)
    fresh = true
    setUser(answer.user)
  }

  /** Asks the service who is signed in. In an outage whoever was stays, at start from the device's copy. */
  async function fetchUser(patience?: number) {
    const asked = turn
    try {
      await finishSignOut()
      const answer = await requestUser(patience)
      if (asked === turn) accept(answer)
    } catch (error) {
      if (asked !== turn) return
      if (isOutage(error)) {
        const stored = await recall().catch(() => undefined)
        if (stored && asked === turn && !loggedIn.value) setUser(stored)
      }
      throw error
    }
  }

  async function start() {
    const stored = storage.get<Strategy>('strategy')
    strategy.value = stored === 'kavoroLocal' ? stored : 'cookieSession'
    storage.set('strategy', strategy.value)

    if (isExpired()) reset()
    if (!check()) return
    await fetchUser(SHORT_PATIENCE).catch((error) => {
      const status = statusOf(error)
      if (status === undefined || status === 401 || status === 403) reset()
      // Not the error itself: it holds the request, and so the token.
      if (status !== 401) console.error('The signed-in user could not be fetched', String(error))
    })
  }

  /**
   * Signs in and fetches the user. The device's kiosk flag, when given, is stored before anything follows from the
   * sign-in, since the first navigation already obeys it. Rejects unless somebody is signed in afterwards.
   */
  async function signIn(name: Strategy, credentials: Credentials, standalone?: boolean) {
    busy.value = true
    turn++
    let accepted = false
    try {
      reset()
      await finishSignOut()
      strategy.value = name
      storage.set('strategy', name)
      reset() // what this strategy had kept

      if (name === 'cookieSession') {
        await requestCsrfCookie()
        await http.post(`${sessionUrl}/api/v2/login`, credentials, { ...asBrowser, changesNothing: true })
        accepted = true
        storage.set(tokenKey(), true)
      } else {
        const options = { timeout: PATIENCE, changesNothing: true }
        const { data } = await http.post<{ token: string }>('api/v2/login', credentials, options)
        if (!data?.token) throw new Error('The service gave no token')
        storage.set(tokenKey(), `Bearer ${data.token.replace(/^Bearer /, '')}`)
        storage.set(expiryKey(), expiryOf(data.token))
      }

      const answer = await requestUser()
      if (!check()) throw new Error('The browser kept no session')
      storage.setLocal('pendingSignOut', null)
      if (standalone !== undefined) storage.set('standalone', standalone)
      accept(answer)
    } catch (error) {
      reset()
      // The service may have begun a session that nobody took up.
      if (name === 'cookieSession' && (accepted || isOutage(error))) storage.setLocal('pendingSignOut', true)
      throw error
    } finally {
      busy.value = false
    }
  }

  /** Ends the session on the device whatever the service says. */
  async function signOut() {
    signingOut.value = true
    try {
      await requestSignOut(SHORT_PATIENCE)
    } catch {
      if (strategy.value === 'cookieSession') storage.setLocal('pendingSignOut', true)
    } finally {
      turn++
      reset()
      signingOut.value = false
    }
  }

  /** Tells once whether the user is as new as a fetch could make it. */
  function takeFresh() {
    const wasFresh = fresh
    fresh = false
    return wasFresh
  }

  // The token goes with every request; an expired one ends the session instead.
  http.interceptors.request.use((request) => {
    if (strategy.value !== 'kavoroLocal') return request
    if (isExpired()) {
      reset()
      throw new Error('The sign-in has expired')
    }
    const stored = token()
    if (stored && !request.headers.has('Authorization')) request.headers.set('Authorization', stored)
    return request
  })

  // What was refused for an old CSRF token was surely not carried out: with a new one it goes out once more.
  http.interceptors.response.use(undefined, async (error: unknown) => {
    const request = isAxiosError(error) ? error.config : undefined
    if (statusOf(error) !== 419 || !request || request.isRepeated) throw error
    await requestCsrfCookie()
    return http.request({ ...request, isRepeated: true })
  })

  return {
    user: computed(() => user.value),
    loggedIn: computed(() => loggedIn.value),
    strategy: computed(() => strategy.value),
    busy: computed(() => busy.value),
    signingOut: computed(() => signingOut.value),
    token,
    isExpired,
    check,
    setUser,
    reset,
    start,
    fetchUser,
    takeFresh,
    signIn,
    signOut,
  }
})

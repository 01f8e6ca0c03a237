import { isAxiosError, type AxiosRequestConfig, type InternalAxiosRequestConfig } from 'axios'
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { http, isOutage, SignedOut, statusOf } from '@/platform/http'
import { storage } from '@/platform/storage'
import { useRoot } from '@/store'
import { noteImpersonation, useUsers, type User, type UserAnswer } from '@/store/users'
import { startAfresh } from './navigation'
import {
  requestCsrfCookie,
  requestSignIn,
  requestSignOut,
  requestUser,
  type Credentials,
  type Strategy,
} from './sessionCalls'
import { forgetCopy, readCopy, storeCopy } from './userCopy'
import { beingChanged, isKnown, nameOf, noteEnd, noteWhoIsIn, onOtherTab, whoIsIn, withLock } from './tabs'
import { forgetToken, holdsToken, isExpired, keepToken, tokenOf } from './token'
import { isSame } from './utilities'

/** For requests that people have to wait for: at the start, and when signing out. */
const SHORT_PATIENCE = 6_000

/** How many changes of this tab the service has accepted. */
let saves = 0

/** Whether asking for the user failed because nobody is signed in, and not because of an outage. */
export const endsSession = (error: unknown) => [undefined, 401, 403].includes(statusOf(error))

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
  /** The user was just fetched, so that the layout needn't fetch it again. */
  let fresh = false

  const check = () => holdsToken(strategy.value)

  /**
   * Also sets the gym and its settings; a sign-out leaves them. Equal values are not set again: whatever watches them
   * would ask the service again, and when that is refused, the user would be fetched again, and so on.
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

  /** Whom this tab shows, and in which account. */
  const shown = () => (loggedIn.value && user.value ? nameOf(user.value) : undefined)

  /** `next` tells the other tabs who is signed in now. */
  function reset(next?: string) {
    forgetToken(strategy.value)
    forgetCopy()
    fresh = false
    setUser(false)
    noteWhoIsIn(next)
  }

  function expire() {
    noteEnd()
    reset()
  }

  // ---- A sign-out that never reached the service is sent later, or the next person would get the old session. ----

  async function finishSignOut() {
    if (strategy.value !== 'cookieSession' || !storage.getLocal('pendingSignOut')) return
    await requestCsrfCookie()
    await requestSignOut(strategy.value)
    storage.setLocal('pendingSignOut', null)
  }

  // ---- The user ----

  /** When another person or gym is signed in than before, the page loads anew, to show nothing of the former one. */
  async function accept(answer: UserAnswer) {
    if (shown() && shown() !== nameOf(answer.user)) return startAfresh(answer.impersonated)
    // The sign-in page offers the last person who signed in here, not an owner whom an operator stands in for.
    if (!answer.impersonated) storage.setLocal('activeUser', answer.user)
    storeCopy(answer.user).catch((error) => console.error('No copy of the signed-in user', String(error)))
    noteImpersonation(answer)
    noteEnd(false)
    fresh = true
    setUser(answer.user)
    noteWhoIsIn(shown())
  }

  /** If this changes while the user is fetched, the answer may be out of date. */
  const state = () => `${whoIsIn()} ${saves}`

  /** Asks the service who is signed in. In an outage the user stays; at the start the device's copy is used. */
  async function fetchUser(patience?: number): Promise<void> {
    const isBeingChanged = !isKnown(whoIsIn()) || storage.getLocal('pendingSignOut')
    if (isBeingChanged) await withLock(finishSignOut) // only then, since waiting makes each start a little slower
    const asked = state()
    try {
      const answer = await requestUser(strategy.value, patience)
      if (asked === state()) return accept(answer)
    } catch (error) {
      const isLate = asked !== state()
      const copy = !isLate && !endsSession(error) && (await readCopy().catch(() => undefined))
      const isTheirs = copy && (!user.value || user.value.id === copy.id)
      if (isTheirs && asked === state() && !loggedIn.value) setUser(copy)
      if (!isLate || statusOf(error) === undefined) throw error
    }
    if (check()) return fetchUser(patience)
  }

  /** Shows whoever is signed in now, after another tab has changed that. */
  async function follow() {
    await withLock(async () => {})
    if (shown() === whoIsIn()) return
    if (check()) await fetchUser()
    else if (loggedIn.value) await startAfresh()
  }

  async function start() {
    const stored = storage.get<Strategy>('strategy')
    strategy.value = stored === 'kavoroLocal' ? stored : 'cookieSession'
    storage.set('strategy', strategy.value)

    if (isExpired(strategy.value)) expire()
    if (!check()) return void (whoIsIn() && noteEnd())
    await fetchUser(SHORT_PATIENCE).catch((error) => {
      if (endsSession(error)) expire()
      // Not the error itself: it holds the request, and so the token.
      if (statusOf(error) !== 401) console.error('The signed-in user could not be fetched', String(error))
    })
  }

  /**
   * Signs in and fetches the user. The device's kiosk flag, when given, is stored before anything follows from the
   * sign-in, since the first navigation already obeys it. Rejects unless somebody is signed in afterwards.
   */
  async function signIn(name: Strategy, credentials: Credentials, standalone?: boolean) {
    busy.value = true
    await withLock(() => changePerson(name, credentials, standalone)).finally(() => (busy.value = false))
  }

  async function changePerson(name: Strategy, credentials: Credentials, standalone?: boolean) {
    const change = beingChanged()
    /** The service may still have a session that this device has lost. */
    let isLeftBehind = check()
    try {
      reset(change)
      await finishSignOut()
      strategy.value = name
      storage.set('strategy', name)
      reset(change) // also what was stored for this strategy

      if (name === 'cookieSession') await requestCsrfCookie()
      const { data } = await requestSignIn(name, credentials)
      isLeftBehind = true
      keepToken(name, data?.token)

      const answer = await requestUser(name)
      if (!check()) throw new Error('The browser kept no session')
      storage.setLocal('pendingSignOut', null)
      // Without a gym there is nobody to check in, and no way out of the kiosk.
      if (standalone !== undefined) storage.set('standalone', standalone && Boolean(answer.user.account?.gym))
      await accept(answer)
    } catch (error) {
      reset()
      if (name === 'cookieSession' && (isLeftBehind || isOutage(error))) storage.setLocal('pendingSignOut', true)
      throw error
    }
  }

  /**
   * Signs in as somebody else without a password. Call `startAfresh` afterwards: the screen still shows the former one.
   */
  const become = (ask: () => Promise<unknown>) =>
    withLock(async () => {
      noteWhoIsIn(beingChanged()) // stays after a failure: the service may have switched, so every tab has to ask
      await ask()
    })

  /** Moves the person to another of their accounts. */
  const switchAccount = (accountId: number) => become(() => useUsers().switchAccount([accountId]))

  /** Signs out on this device even if the service can't be reached, but never somebody who has signed in since. */
  async function signOut() {
    signingOut.value = true
    await withLock(async () => {
      const next = whoIsIn()
      if (loggedIn.value && next && isKnown(next) && next !== shown()) return
      await requestSignOut(strategy.value, SHORT_PATIENCE).catch(() => {
        if (strategy.value === 'cookieSession') storage.setLocal('pendingSignOut', true)
      })
      reset()
    })
    if (loggedIn.value) await startAfresh()
    signingOut.value = false
  }

  /** Whether the user was just fetched. True only once. */
  function takeFresh() {
    const wasFresh = fresh
    fresh = false
    return wasFresh
  }

  /** The token goes with every request; an expired one ends the session instead. */
  function addToken(request: InternalAxiosRequestConfig) {
    if (strategy.value !== 'kavoroLocal') return request
    if (isExpired(strategy.value)) {
      expire()
      throw new SignedOut('The sign-in has expired', request)
    }
    const stored = tokenOf(strategy.value)
    if (stored && !request.headers.has('Authorization')) request.headers.set('Authorization', stored)
    return request
  }

  /** Another tab may have signed in somebody else. A request would then be sent or answered in their name: it fails. */
  async function settle(request: AxiosRequestConfig) {
    const { sender, changesPerson } = request
    while (!changesPerson && sender && sender !== whoIsIn()) {
      await follow()
      if (sender !== shown()) throw new SignedOut('Whoever asked for this has signed out', request)
    }
  }

  /** Makes sure that a request is sent as the person whom this tab shows. */
  async function authorise(request: InternalAxiosRequestConfig) {
    request.sender ??= shown()
    await settle(request)
    return addToken(request)
  }

  return {
    user: computed(() => user.value),
    loggedIn: computed(() => loggedIn.value),
    strategy: computed(() => strategy.value),
    busy: computed(() => busy.value),
    signingOut: computed(() => signingOut.value),
    check,
    setUser,
    reset,
    expire,
    start,
    fetchUser,
    takeFresh,
    signIn,
    become,
    switchAccount,
    signOut,
    authorise,
    settle,
    follow,
  }
})

http.interceptors.request.use((request) => useSession().authorise(request))
http.interceptors.response.use(
  async (response) => {
    if (response.config.method !== 'get') saves++
    else if (useSession().loggedIn) await useSession().settle(response.config)
    return response
  },
  // The CSRF token was too old, so nothing has been done: the request is sent once more with a new one.
  async (error: unknown) => {
    const request = isAxiosError(error) ? error.config : undefined
    if (statusOf(error) !== 419 || !request || request.isRepeated) throw error
    await requestCsrfCookie()
    return http.request({ ...request, isRepeated: true })
  },
)

const follow = () =>
  void useSession()
    .follow()
    .catch(() => {}) // in an outage the next request asks again
onOtherTab(follow)
/** The browser can keep a page that was left and bring it back, with whoever was signed in then. */
window.addEventListener('pageshow', ({ persisted }) => persisted && follow())

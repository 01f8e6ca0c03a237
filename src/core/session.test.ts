/*
 * Drives the session store against a fake service and looks at who counts as signed in after
 * sign-ins, outages, late answers and changes made by other tabs. Tests call `service` again
 * midway to change what is answered from then on, and read the requests from the list it returns.
 * Cookies, storage and a Map in place of the database carry the state from step to step, so a
 * restart or another tab can be imitated by writing to them.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { fakeService } from '../../tests/fakeService'
import { bus } from '@/platform/bus'
import { http } from '@/platform/http'
import { cookies, storage } from '@/platform/storage'
import { useRoot } from '@/store'
import { useUsers } from '@/store/users'
import { backup } from './database'
import { tellFailure } from './failures'
import { useSession } from './session'

const anna = { id: 1, name: 'Anna', account: { type: 'manager', gym: { name: 'Iron Vole' } } }
const boris = { ...anna, id: 2, name: 'Boris' }
const credentials = { email: 'a@b.sk', password: 'secret' }

/** A browser's service: every request for the CSRF cookie gives one. */
const service = (answers: Parameters<typeof fakeService>[0] = {}) =>
  fakeService({
    'GET sanctum/csrf-cookie': () => {
      // Signing in with cookies depends on this one: a test below leaves it out, and the sign-in
      // is rejected.
      cookies.set('XSRF-TOKEN', 'x')
      return {}
    },
    'POST api/v2/login': {},
    'GET api/v2/user': { data: { user: anna, impersonated: false } },
    'POST logout': {},
    ...answers,
  })

/**
 * Gives false after a sign-out and null before anybody was set, as the user itself is then one of
 * these.
 */
const nameOf = (session: ReturnType<typeof useSession>) => session.user && session.user.name

beforeEach(() => {
  // A new Map for each test, so that no copy of a user from one test can sign somebody in during
  // the next.
  const database = new Map<string, unknown>()
  vi.spyOn(backup, 'get').mockImplementation(async (key) => database.get(key) as undefined)
  vi.spyOn(backup, 'setAll').mockImplementation(async (values) => {
    for (const [key, value] of Object.entries(values)) database.set(key, value)
  })
  // Keeps expected failures out of the output; the test about the token also reads what was logged
  // from this spy.
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

it('stores the kiosk flag before anybody can see the person signed in', async () => {
  service()
  const session = useSession()
  let flag: unknown
  // A sync watcher runs at the very moment `loggedIn` changes, so `flag` holds what was stored by
  // then. With a later flush, a flag stored too late would go unnoticed.
  watch(
    () => session.loggedIn,
    () => (flag = storage.getLocal('standalone')),
    { flush: 'sync' },
  )
  await session.signIn('cookieSession', credentials, true)
  expect([session.loggedIn, flag]).toEqual([true, true])
})

it('makes no kiosk of a device for somebody without a gym, who would never get out of it', async () => {
  service({ 'GET api/v2/user': { data: { user: { ...anna, account: { type: 'admin', gym: null } } } } })
  await useSession().signIn('cookieSession', credentials, true)
  // False and not undefined: a kiosk was asked for, and the missing gym turns the stored value
  // into false.
  expect(storage.getLocal('standalone')).toBe(false)
})

it('signs in and out whatever text the service answers with', async () => {
  const session = useSession()
  const csrf = () => {
    cookies.set('XSRF-TOKEN', 'x')
    return { status: 204, data: '' }
  }
  service({
    'GET sanctum/csrf-cookie': csrf,
    'POST api/v2/login': { data: '' },
    'POST logout': { data: '<!doctype html>' },
  })
  await session.signIn('cookieSession', credentials)
  expect(session.loggedIn).toBe(true)
  await session.signOut()
  // Signing in sets the pending mark to null, which reads as undefined. It would be true if the
  // web page in the answer had been taken for a failed sign-out.
  expect([session.loggedIn, storage.getLocal('pendingSignOut')]).toEqual([false, undefined])
})

it('rejects a sign-in that leaves nobody signed in, and stores no kiosk flag', async () => {
  service({ 'GET sanctum/csrf-cookie': {} }) // the browser refuses the cookie
  const session = useSession()
  await expect(session.signIn('cookieSession', credentials, true)).rejects.toThrow()
  // The kiosk flag is stored only after `check()` has found a session, so it stays undefined here.
  expect([session.loggedIn, storage.getLocal('standalone')]).toEqual([false, undefined])
})

// Answers without a user, such as a web page or an empty text, have to count as an outage just
// like a 503. Taken for a refusal, they would end the session.
it.each([
  { status: 503 },
  { status: 500 },
  { status: 429 },
  { data: '<!doctype html>' },
  { data: '' },
  'silence',
] as const)('keeps the person through an outage (%j), also over a restart', async (outage) => {
  service()
  const session = useSession()
  await session.signIn('cookieSession', credentials)

  service({ 'GET api/v2/user': outage })
  await expect(session.fetchUser()).rejects.toThrow()
  expect(session.loggedIn).toBe(true)

  session.setUser(false) // what a new page load starts with
  // The cookie and the copy are still there, so `start` asks for the user, fails, and falls back
  // on the copy of Anna.
  await session.start()
  expect([session.loggedIn, nameOf(session)]).toEqual([true, 'Anna'])
})

it.each([401, 403])('ends the session when the service refuses the person at start (%s)', async (status) => {
  service()
  const session = useSession()
  await session.signIn('cookieSession', credentials)
  service({ 'GET api/v2/user': { status } })
  // A copy of Anna was stored at sign-in, but `endsSession` holds for 401 and 403, so `start`
  // expires the session instead of using it.
  await session.start()
  expect([session.loggedIn, session.check()]).toEqual([false, false])
})

it('never turns one person into another when an outage follows a change of person', async () => {
  service()
  const session = useSession()
  await session.signIn('cookieSession', credentials)
  await session.signOut()

  // Boris is signed in by the service's own cookies, but can't be fetched: Anna's copy must not stand in for him.
  cookies.set('XSRF-TOKEN', 'x')
  storage.set('_token.cookieSession', true)
  service({ 'GET api/v2/user': 'silence' })
  // `check()` holds, so the user is asked for. Without an answer only a copy could sign somebody
  // in, and the sign-out has called `forgetCopy`.
  await session.start()
  expect(session.loggedIn).toBe(false)
})

it.each([
  ['the person before', { data: { user: anna } }],
  ['a refusal', { status: 401 }],
] as const)('ignores %s when that answer comes after a change of person', async (_, late) => {
  let answer = () => {}
  // Holds the answer back until the test calls `answer`, by which time Boris is signed in.
  const sent = service({ 'GET api/v2/user': () => new Promise((resolve) => (answer = () => resolve(late))) })
  const session = useSession()
  const asked = session.fetchUser()
  // Until the request has arrived, `answer` is still the empty function, and calling it would
  // release nothing.
  await vi.waitFor(() => expect(sent).toHaveLength(1))

  service({ 'GET api/v2/user': { data: { user: boris } } })
  await session.signIn('cookieSession', credentials)
  answer()
  await asked
  // The sign-in has changed `whoIsIn()`, so the state noted before asking no longer matches. The
  // late answer is dropped, even a refusal, and the user is asked for again.
  expect([session.loggedIn, nameOf(session)]).toEqual([true, 'Boris'])
})

it.each([
  [
    'a sign-out that failed',
    async (session: ReturnType<typeof useSession>) => {
      await session.signIn('cookieSession', credentials)
      service({ 'POST logout': { status: 503 } })
      await session.signOut()
    },
  ],
  [
    'a sign-in whose answer was lost',
    async (session: ReturnType<typeof useSession>) => {
      // Silence leaves open whether the service has signed somebody in, so `changePerson` stores a
      // pending sign-out to be sure.
      service({ 'POST api/v2/login': 'silence' })
      await expect(session.signIn('cookieSession', credentials)).rejects.toThrow()
    },
  ],
  [
    'a refused change to a colleague',
    async (session: ReturnType<typeof useSession>) => {
      await session.signIn('cookieSession', credentials)
      // The new sign-in is refused, but Anna's session may live on at the service. `isLeftBehind`
      // was taken from `check()` before the reset, so a sign-out is still owed.
      service({ 'POST api/v2/login': { status: 429 } })
      await expect(session.signIn('cookieSession', credentials)).rejects.toThrow()
    },
  ],
])('ends the session that %s left behind before anybody else signs in', async (_, leave) => {
  service()
  const session = useSession()
  await leave(session)
  expect(session.loggedIn).toBe(false)

  const asBoris = { 'GET api/v2/user': { data: { user: boris } } }
  const sent = service(asBoris)
  await session.signIn('cookieSession', credentials)
  const calls = sent.map(({ call }) => call)
  // Checked apart, because a missing sign-out gives -1, which would also be less than the place of
  // the sign-in.
  expect(calls.indexOf('POST logout')).toBeGreaterThan(-1)
  expect(calls.indexOf('POST logout')).toBeLessThan(calls.indexOf('POST api/v2/login'))
  expect(nameOf(session)).toBe('Boris')

  // The successful sign-in has cleared the pending mark, so no second sign-out goes out, which
  // would now hit Boris.
  const next = service(asBoris)
  await session.fetchUser()
  expect(next.map(({ call }) => call)).toEqual(['GET api/v2/user'])
})

it('sends once more what was refused for an old CSRF token, and only once', async () => {
  useSession()
  // The first sale takes 419 and 200, the second 419 twice. `isRepeated` stops that one after its
  // second try, so each sale makes three requests with the one for the cookie, six together.
  const refusals = [419, 200, 419, 419]
  const sent = service({ 'POST sale': () => ({ status: refusals.shift() }) })
  await http.post('sale', { price: '2,50' })
  expect(sent.map(({ call }) => call)).toEqual(['POST sale', 'GET sanctum/csrf-cookie', 'POST sale'])
  expect(sent[2]!.body).toEqual({ price: '2,50' })
  await expect(http.post('sale')).rejects.toThrow('419')
  expect(sent).toHaveLength(6)
})

it('changes nothing when the fetched user is the same as before', async () => {
  // Each answer is a new object, so only a comparison by content can find that nothing has
  // changed.
  service({ 'GET api/v2/user': () => ({ data: structuredClone({ user: anna }) }) })
  const session = useSession()
  await session.signIn('cookieSession', credentials)
  const changed = vi.fn()
  const root = useRoot()
  watch([() => session.user, () => root.myGym, () => root.gymSettings], changed, { flush: 'sync' })
  await session.fetchUser()
  expect(changed).not.toHaveBeenCalled()

  service({ 'GET api/v2/user': { data: { user: { ...anna, name: 'Anna Nová' } } } })
  await session.fetchUser()
  // One call, since the gym and its settings are equal to those before and are not set again; only
  // the user is.
  expect([changed.mock.calls.length, nameOf(session)]).toEqual([1, 'Anna Nová'])
})

it('never brings back the profile from before a save', async () => {
  let answer = () => {}
  const old = { data: { user: anna } }
  const sent = service({ 'GET api/v2/user': () => new Promise((resolve) => (answer = () => resolve(old))) })
  const session = useSession()
  storage.set('_token.cookieSession', true)
  cookies.set('XSRF-TOKEN', 'x')
  const asked = session.fetchUser()
  await vi.waitFor(() => expect(sent).toHaveLength(1))

  service({ 'PUT api/v2/user/profile': {}, 'GET api/v2/user': { data: { user: { ...anna, name: 'Anna B.' } } } })
  await useUsers().updateProfile(['Anna B.', null, null])
  // The accepted PUT has raised `saves`, so the state noted for the first request is out of date.
  // Its answer is dropped although it is about the same person.
  answer()
  await asked
  expect(nameOf(session)).toBe('Anna B.')
})

describe('when another tab', () => {
  /** What a tab stores for the others when it signs in somebody, or changes to another account. */
  const tellTabs = (who: string) => storage.set('signedIn', who)
  const save = () => useUsers().updateProfile(['Anna B.', null, null])
  const callsOf = (sent: ReturnType<typeof service>) => sent.map(({ call }) => call)

  beforeEach(async () => {
    // Takes the place of loading the page anew, and records that it was asked for.
    vi.spyOn(location, 'replace').mockImplementation(() => {})
    service()
    await useSession().signIn('cookieSession', credentials)
  })

  // The stored text names the person and, behind the slash, the account: '2/' is Boris, '1/11' is
  // Anna in account 11. A '?' means a change whose outcome is not known.
  it.each([
    ['has signed in somebody else', '2/', boris],
    ['has changed the gym', '1/11', { ...anna, account: { ...anna.account, id: 11 } }],
    ['may have signed in somebody else, but got no answer', '?', boris],
  ])('%s, this one sends nothing but starts afresh', async (_, who, user) => {
    tellTabs(who)
    const sent = service({ 'GET api/v2/user': { data: { user } } })
    // Not awaited: the save is not meant to get through, and the next line waits for the page to
    // load anew instead.
    save()
    await vi.waitFor(() => expect(location.replace).toHaveBeenCalledWith('/'))
    // Asking who is signed in is allowed, and `settle` does so before it would let the save go;
    // hence only other methods count.
    expect(callsOf(sent).filter((call) => !call.startsWith('GET'))).toEqual([])
    // `accept` starts afresh before it sets the new user, so the old page never shows Boris's name
    // beside Anna's data.
    expect(nameOf(useSession())).toBe('Anna')
  })

  it('has changed the gym, data of the new gym are never shown as those of the old one', async () => {
    const answered = vi.fn()
    service({
      'GET api/v2/manager/products': () => {
        // The gym changes while the request is under way, so the check before sending has already
        // passed. Only the one in the response interceptor can still notice it.
        tellTabs('1/11')
        return { data: { products: [] } }
      },
      'GET api/v2/user': { data: { user: { ...anna, account: { ...anna.account, id: 11 } } } },
    })
    // Given for success and failure alike, as the caller must hear of neither.
    http.get('api/v2/manager/products').then(answered, answered)
    await vi.waitFor(() => expect(location.replace).toHaveBeenCalledWith('/'))
    expect(answered).not.toHaveBeenCalled()
  })

  it('has signed in somebody else, a sign-out here does not sign them out', async () => {
    tellTabs('2/')
    const sent = service()
    useSession().signOut()
    await vi.waitFor(() => expect(location.replace).toHaveBeenCalledWith('/'))
    // `signOut` finds a known name in the storage that is not its own, and returns before it sends
    // or resets anything. So the session of the other person is still there.
    expect([sent, useSession().check()]).toEqual([[], true])
  })

  it('has signed out, this one does so without a request', async () => {
    // Both marks go, as after a sign-out. `check()` is then false, and `follow` loads the page
    // anew without asking the service.
    storage.set('_token.cookieSession', false)
    storage.remove('signedIn')
    const sent = service()
    save()
    await vi.waitFor(() => expect(location.replace).toHaveBeenCalledWith('/'))
    expect(sent).toEqual([])
  })

  it('has failed to sign in somebody else, this one goes on', async () => {
    tellTabs('?')
    const sent = service({ 'PUT api/v2/user/profile': {} })
    await save()
    await save()
    // The '?' makes the first save ask who is signed in. It is still Anna, `accept` stores her
    // name again, and the second save goes out directly.
    expect(callsOf(sent)).toEqual(['GET api/v2/user', 'PUT api/v2/user/profile', 'PUT api/v2/user/profile'])
    expect(location.replace).not.toHaveBeenCalled()
  })

  it('has signed in somebody else and the service no longer answers, a request fails as in an outage', async () => {
    tellTabs('2/')
    const sent = service({ 'GET api/v2/user': 'silence' })
    // `settle` can't learn who is signed in and passes the network error on, so the save is never
    // sent. Silence is no refusal, so Anna stays.
    await expect(save()).rejects.toThrow('Network Error')
    expect(callsOf(sent)).toEqual(['GET api/v2/user'])
    expect(useSession().loggedIn).toBe(true)
  })
})

it('sends the token with every request until it expires', async () => {
  vi.useFakeTimers({ now: 0 })
  const sent = service({ 'POST api/v2/login': { data: { token: 'abc' } } })
  const session = useSession()
  await session.signIn('kavoroLocal', credentials)
  expect(sent.at(-1)?.headers.get('Authorization')).toBe('Bearer abc')

  service({ 'GET api/v2/user': { status: 503 } })
  await session.start()
  // An error logged as an object would bring its request along, with the token in the headers. The
  // status has to be in the log, the token must not.
  const logged = JSON.stringify(vi.mocked(console.error).mock.calls)
  expect([logged.includes('503'), logged.includes('Bearer')]).toEqual([true, false])

  // Seven days in milliseconds after the sign-in at 0; the token counts as expired at this very
  // moment.
  vi.setSystemTime(604_800_000)
  const late = service()
  await expect(session.fetchUser()).rejects.toThrow('expired')
  // `addToken` throws before anything is sent, so the service hears nothing, and `expire` has
  // ended the session.
  expect([late, session.loggedIn]).toEqual([[], false])
})

it.each([
  ['get', 'You have been signed out'],
  ['post', 'You have been signed out. What you did last was not saved, and nothing was sold.'],
])(
  'after the sign-in has expired, says that nothing was sold only where something could have been: %s',
  async (method, told) => {
    vi.useFakeTimers({ now: 0 })
    service({ 'POST api/v2/login': { data: { token: 'abc' } } })
    await useSession().signIn('kavoroLocal', credentials)
    vi.setSystemTime(604_800_000)
    const heard = vi.fn()
    bus.on('notifyActionError', heard)
    // Both cases fail at the same point, before the request leaves; only the method differs, and
    // with it the text.
    await http.request({ method, url: 'sales' }).catch((error) => tellFailure(error))
    expect(heard).toHaveBeenCalledWith([[told]])
  },
)

import type { User } from '@/store/users'
import { storage } from './storage'
import { randomString } from './utilities'

/**
 * What the tabs of a browser tell each other: whom the service answers, as "person/account". They share one session,
 * so that whatever one of them changes holds for all.
 */
const KEY = 'signedIn'

export const nameOf = ({ id, account }: User) => `${id}/${account?.id ?? ''}`

/** Nothing while nobody is signed in. */
export const whoIsIn = () => storage.get<string>(KEY)
export const noteWhoIsIn = (name: string | undefined) => storage.set(KEY, name)
/** For the time in which only the service knows. No two changes look alike. */
export const beingChanged = () => `?${randomString(8)}`
export const isKnown = (name: string | undefined) => !name?.startsWith('?')

/** The session is over though nobody has signed out. Every tab's sign-in page says so, until somebody signs in. */
export const hasEnded = () => storage.getLocal('hasEnded') === true
export const noteEnd = (isOver = true) => storage.setLocal('hasEnded', isOver || null)

export const onOtherTab = (follow: () => void) => storage.onChange(KEY, follow)

/**
 * Runs alone among all tabs: one at a time changes who is signed in, and the others wait for its end. The browser frees
 * them when that tab dies. Where it has no locks, or refuses them, nobody waits.
 */
export async function alone<Result>(change: () => Promise<Result>): Promise<Result> {
  let hasBegun = false
  const begin = () => {
    hasBegun = true
    return change()
  }
  try {
    return await ((navigator.locks as LockManager | null)?.request(KEY, begin) ?? begin())
  } catch (error) {
    if (hasBegun) throw error
    return change()
  }
}

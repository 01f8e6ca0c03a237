import { storage } from '@/platform/storage'
import type { User } from '@/store/users'
import { randomString } from './utilities'

/**
 * All tabs of a browser share one session, so that a sign-in in one of them holds for all. Under this key they tell
 * each other who is signed in, as "person/account".
 */
const KEY = 'signedIn'

export const nameOf = ({ id, account }: User) => `${id}/${account?.id ?? ''}`

/** Nothing while nobody is signed in. */
export const whoIsIn = () => storage.get<string>(KEY)
export const noteWhoIsIn = (name: string | undefined) => storage.set(KEY, name)
/** Stands in place of the name while it changes. It is random, so that each change is noticed. */
export const beingChanged = () => `?${randomString(8)}`
export const isKnown = (name: string | undefined) => !name?.startsWith('?')

/** The session is over though nobody has signed out. Every tab's sign-in page says so, until somebody signs in. */
export const hasEnded = () => storage.getLocal('hasEnded') === true
export const noteEnd = (isOver = true) => storage.setLocal('hasEnded', isOver || null)

export const onOtherTab = (follow: () => void) => storage.onChange(KEY, follow)

/**
 * Only one tab at a time may change who is signed in; the others wait here until it is done, or closed. In a browser
 * without locks, or one that refuses them, nobody waits.
 */
export async function withLock<Result>(change: () => Promise<Result>): Promise<Result> {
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

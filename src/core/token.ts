import { cookies, storage } from '@/platform/storage'
import type { Strategy } from './sessionCalls'

/** The service sets it in a browser that is signed in. */
const CSRF_COOKIE = 'XSRF-TOKEN'
const LIFETIME = 604_800_000

const tokenKey = (strategy: Strategy) => `_token.${strategy}`
const expiryKey = (strategy: Strategy) => `_token_expiration.${strategy}`

/** Some tokens say when they expire. The others are used for a week. */
function expiryOf(token: string): number {
  try {
    const claims = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    const { exp } = JSON.parse(atob(claims))
    if (typeof exp === 'number') return exp * 1000
  } catch {
    // not a JSON Web Token
  }
  return Date.now() + LIFETIME
}

export function keepToken(strategy: Strategy, token?: string) {
  if (strategy === 'cookieSession') return storage.set(tokenKey(strategy), true)
  if (!token) throw new Error('The service gave no token')
  storage.set(tokenKey(strategy), `Bearer ${token.replace(/^Bearer /, '')}`)
  storage.set(expiryKey(strategy), expiryOf(token))
}

export function forgetToken(strategy: Strategy) {
  if (strategy === 'cookieSession') cookies.remove(CSRF_COOKIE)
  storage.set(tokenKey(strategy), false)
  storage.set(expiryKey(strategy), false)
}

export const tokenOf = (strategy: Strategy) => storage.get<string | boolean>(tokenKey(strategy)) || undefined

export function isExpired(strategy: Strategy) {
  const expiry = strategy === 'kavoroLocal' && storage.get<number | false>(expiryKey(strategy))
  return Boolean(expiry) && Date.now() >= Number(expiry)
}

/** Whether the device still holds what it signs in with. */
export function holdsToken(strategy: Strategy) {
  if (!tokenOf(strategy)) return false
  return strategy === 'kavoroLocal' ? !isExpired(strategy) : cookies.get(CSRF_COOKIE) !== undefined
}

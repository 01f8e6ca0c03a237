/*
 * Puts values through the storage module and checks that a read gives the newest one, whichever of
 * cookie and local storage has failed. Nothing here clears the keys between cases, so each case
 * first writes the key it reads or uses one that no other case touches.
 */
import { expect, it, vi } from 'vitest'
import { cookies, storage } from './storage'

it('keeps values of every kind, and text as it is', () => {
  for (const value of [true, 0, -1.5, 1e21, 'sk', '17-a', '[x', 'Bearer x', ['\n'], { a: [1] }]) {
    storage.set('key', value)
    expect(storage.get('key')).toEqual(value)
    expect(storage.getLocal('key')).toEqual(value)
  }
  // The loop's last value is an object, so the raw entry is JSON. A text such as 'sk' lies there
  // without quotes.
  expect(localStorage.getItem('auth.key')).toBe('{"a":[1]}')
  storage.set('key', null)
  expect([storage.get('key'), cookies.get('auth.key')]).toEqual([undefined, undefined])
})

it('answers with the newest value although the browser refused its cookie', () => {
  storage.set('cart', 'small')
  const { set } = cookies
  cookies.set = () => {} // what a browser does above 4 kB
  // `set` reads the cookie back, finds "small" instead of the new text and removes it, so the read
  // below goes on to local storage.
  storage.set('cart', 'x'.repeat(5000))
  cookies.set = set
  expect(storage.get('cart')).toHaveLength(5000)
})

it('stores a default once', () => {
  expect(storage.sync('rows', 30)).toBe(30)
  expect(storage.sync('rows', 10)).toBe(30)
})

it.each([
  ['full', ['setItem']],
  ['refused', ['getItem', 'setItem', 'removeItem']],
])('goes on with local storage %s, and never answers with an older value', (_, refused) => {
  storage.set('language', 'sk')
  const browser = localStorage
  const use = (name: string) => (key: string, value: string) => {
    if (refused.includes(name)) throw new DOMException('', 'QuotaExceededError')
    return browser[name as 'setItem'](key, value)
  }
  vi.stubGlobal('localStorage', { getItem: use('getItem'), setItem: use('setItem'), removeItem: use('removeItem') })
  expect([storage.set('language', 'pl'), storage.get('language')]).toEqual(['pl', 'pl'])
  storage.setLocal('language', 'cs')
  expect(storage.getLocal('language')).toBeUndefined()
})

it('forgets what another tab has removed', () => {
  storage.set('key', 'old')
  // Both places are emptied without the module's knowledge. A copy kept in its memory would still
  // answer "old".
  localStorage.removeItem('auth.key')
  cookies.remove('auth.key')
  expect(storage.get('key')).toBeUndefined()
})

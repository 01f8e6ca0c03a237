import { expect, it } from 'vitest'
import { cookies, storage } from './storage'

it('keeps values of every kind, and text as it is', () => {
  for (const value of [true, 0, 'sk', 'Bearer x', { a: [1] }]) {
    storage.set('key', value)
    expect(storage.get('key')).toEqual(value)
    expect(storage.getLocal('key')).toEqual(value)
  }
  expect(localStorage.getItem('auth.key')).toBe('{"a":[1]}')
  storage.set('key', null)
  expect([storage.get('key'), cookies.get('auth.key')]).toEqual([undefined, undefined])
})

it('answers with the newest value although the browser refused its cookie', () => {
  storage.set('cart', 'small')
  const { set } = cookies
  cookies.set = () => {} // what a browser does above 4 kB
  storage.set('cart', 'x'.repeat(5000))
  cookies.set = set
  expect(storage.get('cart')).toHaveLength(5000)
})

it('stores a default once', () => {
  expect(storage.sync('rows', 30)).toBe(30)
  expect(storage.sync('rows', 10)).toBe(30)
})

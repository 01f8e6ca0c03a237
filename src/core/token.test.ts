import { expect, it, vi } from 'vitest'
import { cookies } from '@/platform/storage'
import { forgetToken, holdsToken, keepToken, tokenOf } from './token'

it.each([
  ['names its own end, until then', `x.${btoa(JSON.stringify({ exp: 1000 }))}.x`, 1_000_000],
  ['names no end, for a week', 'plain', 604_800_000],
])('keeps a token that %s', (_, token, end) => {
  vi.useFakeTimers({ now: 0 })
  keepToken('kavoroLocal', token)
  expect(tokenOf('kavoroLocal')).toBe(`Bearer ${token}`)
  vi.setSystemTime(end - 1)
  expect(holdsToken('kavoroLocal')).toBe(true)
  vi.setSystemTime(end)
  expect(holdsToken('kavoroLocal')).toBe(false)
})

it('holds a sign-in by cookies as long as the browser has them', () => {
  keepToken('cookieSession')
  expect(holdsToken('cookieSession')).toBe(false)
  cookies.set('XSRF-TOKEN', 'x')
  expect(holdsToken('cookieSession')).toBe(true)
  forgetToken('cookieSession')
  expect([holdsToken('cookieSession'), cookies.get('XSRF-TOKEN')]).toEqual([false, undefined])
})

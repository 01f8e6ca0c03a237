import { expect, it, vi } from 'vitest'
import { bridge } from '@/platform/bridge'
import { hideCookies } from './cleanHtml'

it.each([
  ['in a browser that has no worker yet, from hosts that let every site read them', false],
  ['in the phone shell, from every host', true],
])('shows pictures from outside %s', (_, isPhone) => {
  vi.spyOn(bridge, 'isNativePlatform', 'get').mockReturnValue(isPhone)
  const picture = document.createElement('img')
  hideCookies(picture)
  expect(picture.hasAttribute('crossorigin')).toBe(!isPhone)
})

import { expect, it, vi } from 'vitest'
import { bridge } from '@/platform/bridge'
import { hideCookies, mayActByLink } from './cleanHtml'

it.each([
  ['in a browser that has no worker yet, from hosts that let every site read them', false],
  ['in the phone shell, from every host', true],
])('shows pictures from outside %s', (_, isPhone) => {
  vi.spyOn(bridge, 'isNativePlatform', 'get').mockReturnValue(isPhone)
  const picture = document.createElement('img')
  hideCookies(picture)
  expect(picture.hasAttribute('crossorigin')).toBe(!isPhone)
})

it.each([
  ['/gym/events', true],
  ['http://localhost:3000/gym/clients/5?navigation=notes', true],
  ['https://example.com/news', true],
  ['/logout', false],
  ['/standalone-check-in', false],
  ['/gym/../api/v2/manager/lock-points/3/unlock', false],
  ['/gym/..%2fapi/v2/manager/lock-points/3/unlock', false],
  ['/gym/..//api/v2/manager/lock-points/3/unlock', false],
  ['//localhost:3000/api/v1/reader/pip/iron-vole/12', false],
])('lets the link %s in a text open: %s', (address, opens) => expect(mayActByLink(address)).toBe(!opens))

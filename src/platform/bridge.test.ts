/*
 * Checks which links the client opens as a path of its own: the host must end with the suffix, and
 * the path must go on after a single slash.
 */
import { expect, it } from 'vitest'
import { pathOfDeepLink } from './bridge'

it.each([
  ['https://my.kavoro.example/gym/clients?page=2', '/gym/clients?page=2'],
  ['https://my.kavoro.example/', undefined],
  ['https://evil.test/?x=.example/gym', undefined],
  ['https://evil.test/a.example//other.test', undefined],
  ['https://my.kavoro.example//evil.test', undefined],
  ['https://my.kavoro.example/\\evil.test', undefined],
  ['not an address', undefined],
])('opens the link %s at %s', (link, path) => {
  expect(pathOfDeepLink(link, '.example')).toBe(path)
})

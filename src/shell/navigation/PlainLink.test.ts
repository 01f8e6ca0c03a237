/*
 * Clicks a mounted link in each way and reads two things afterwards: where the router stands, and
 * whether the browser's own handling was stopped.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import PlainLink from './PlainLink'

it.each([
  [{}, '/gym/clients', true],
  [{ ctrlKey: true }, '/', false], // a new tab of the browser
  [{ metaKey: true }, '/', false],
  [{ button: 1 }, '/', false],
])('a click with %j leads to %s', async (how, path, isTaken) => {
  const routes = ['/', '/gym/clients'].map((path) => ({ path, component: {} }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const link = mount(PlainLink, { props: { to: '/gym/clients' }, global: { plugins: [router] } })
  // `preventDefault` works only on a cancelable event; without that flag `defaultPrevented` would
  // be false after a plain click, too.
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, ...how })
  link.element.dispatchEvent(click)
  await flushPromises()
  expect([router.currentRoute.value.path, click.defaultPrevented]).toEqual([path, isTaken])
  expect(link.attributes('href')).toBe('/gym/clients')
})

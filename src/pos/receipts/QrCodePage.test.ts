/*
 * Checks that the page finds the code's content in either kind of address and prints it with the
 * title as its caption.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { routeLocationKey, type RouteLocationNormalizedLoaded } from 'vue-router'
import QrCodeImage from '@/shell/widgets/QrCodeImage.vue'
import QrCodePage from './QrCodePage.vue'

// A browser doesn't send what follows "#" to the server, unlike the query.
it.each([
  ['what stands behind "#"', { query: { title: 'Open day' }, hash: '#{"access_token":"9f0c"}' }],
  ['the query of an older address', { query: { title: 'Open day', content: '{"access_token":"9f0c"}' }, hash: '' }],
])('prints %s as a code with its caption', (_, address) => {
  const route = address as unknown as RouteLocationNormalizedLoaded
  const page = mount(QrCodePage, { global: { provide: { [routeLocationKey as symbol]: route } } })
  // The exact match also shows that the content itself isn't printed as readable text.
  expect(page.text()).toBe('Open day')
  expect(page.getComponent(QrCodeImage).props('value')).toBe('{"access_token":"9f0c"}')
})

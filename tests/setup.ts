import { config as mounting, disableAutoUnmount, enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
import { getCurrentInstance, h, type FunctionalComponent } from 'vue'
import type { RuntimeConfig } from '@/platform/config'
import { endTimers } from './timers'

const address = 'http://localhost:3000'
const settings: RuntimeConfig = {
  main_kavoro_url: address,
  api_base_path: address,
  pusher_key: 'kavorodemokavorodemo',
  auth_endpoint: `${address}/broadcasting/auth`,
  ws_host: 'localhost',
  wss_port: 6001,
  websockets_encrypted: true,
  environment: 'production',
  kavoro_client_url: 'https://app.kavoro.example',
  totp_secret: 'KAVORODEMOKAVORO',
  maps_key: '',
  master_standalone_key: '',
  _app: { basePath: '/', assetsPath: '/assets/', cdnURL: null },
}
window.kavoro = { config: settings }

// The test DOM lacks it; every dialog, menu and select reads it.
const viewport = { width: 1280, height: 800, scale: 1, offsetLeft: 0, offsetTop: 0, pageLeft: 0, pageTop: 0 }
Object.defineProperty(window, 'visualViewport', {
  value: Object.assign(new EventTarget(), viewport),
  configurable: true,
})

const { kit } = await import('@/shell/kit')
const { currentLanguage, loadTexts } = await import('@/platform/texts')
const { bus, early } = await import('@/platform/bus')
const { currentAlert } = await import('@/core/alerts')
const { useRoot } = await import('@/store')
const { ownChanges } = await import('@/platform/http')
const { navigation } = await import('@/core/navigation')
const { fakeService } = await import('./fakeService')
const listenersOfBus = [...(bus.all.get('*') ?? [])] // the bus itself needs them
await loadTexts('en')

/** Draws links also in tests without a router, where Vue would warn at each of them. */
const RouterLink: FunctionalComponent<{ to?: string }> = ({ to, ...attributes }, { slots }) => {
  const real = getCurrentInstance()!.appContext.components.RouterLink
  return real ? h(real, { to, ...attributes }, slots) : h('a', { href: to, ...attributes }, slots.default?.())
}
RouterLink.inheritAttrs = false
mounting.global.components = { 'router-link': RouterLink }

// The test files share one document, one bus and one device.
beforeEach(() => {
  const pinia = createPinia()
  setActivePinia(pinia)
  mounting.global.plugins = [pinia, kit]
  currentLanguage.value = 'en'
  useRoot().hearsPushes = true // else what a test starts asks the service how it ended
  fakeService({})
})
afterEach(async ({ task }) => {
  while (currentAlert.value) currentAlert.value.answer(false)
  await flushPromises() // what is still running would end in the next test
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  if (task.file.name.startsWith('src/')) endTimers() // in service/, several tests share a running service

  document.body.innerHTML = ''
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })) // ends a scan that the test has left unfinished
  window.dispatchEvent(new FocusEvent('focusout')) // the next Enter no longer counts as a part of the last scan
  window.dispatchEvent(new MouseEvent('click')) // the next click isn't the second one of a double click
  ownChanges.clear()
  navigation.startsAfresh = false // the next page asks again before it closes
  history.replaceState(null, '', '/')
  localStorage.clear()
  sessionStorage.clear()
  for (const cookie of document.cookie.split('; ')) document.cookie = `${cookie.split('=')[0]}=; path=/; max-age=-1`
  bus.all.clear()
  bus.all.set('*', [...listenersOfBus])
  early.clear()
})
disableAutoUnmount() // the test file before has enabled it, and a second time fails
enableAutoUnmount(afterEach)

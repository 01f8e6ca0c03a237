import type { Page } from '@playwright/test'

interface Phone {
  calls: { call: string; options: unknown }[]
  answers: Record<string, unknown>
  listeners: Record<string, ((data: unknown) => void)[]>
}

declare global {
  interface Window {
    phone: Phone
  }
}

const plugins = {
  App: [],
  AppUpdate: ['getAppUpdateInfo', 'openAppStore'],
  FileOpener: ['open'],
  Filesystem: ['writeFile'],
  NativeBiometric: ['isAvailable', 'verifyIdentity', 'getCredentials', 'setCredentials', 'deleteCredentials'],
  Network: ['getStatus'],
  Nfc: ['isSupported', 'isEnabled', 'startScanSession', 'stopScanSession'],
  SafeArea: ['getSafeAreaInsets'],
  ScreenOrientation: ['lock'],
  SplashScreen: ['hide'],
  StatusBar: ['setStyle', 'show', 'hide'],
}

/**
 * Opens every page as the phone shell does. `answers` says what a plugin resolves with ("Filesystem.writeFile");
 * an answer of null makes it fail. Call it before the first `goto`.
 */
export async function asPhone(page: Page, answers: Record<string, unknown> = {}, platform = 'android') {
  const always = { 'Network.getStatus': { connected: true }, 'SafeArea.getSafeAreaInsets': { insets: null } }
  await page.addInitScript(
    ([plugins, answers, platform]) => {
      const phone: Phone = { calls: [], answers, listeners: {} }
      const method = (name: string) => ({ name, rtype: name === 'addListener' ? 'callback' : 'promise' })
      const headers = Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [...methods, 'addListener', 'removeListener', 'removeAllListeners'].map(method),
      }))
      Object.assign(window, {
        phone,
        CapacitorCustomPlatform: { name: platform },
        Capacitor: {
          PluginHeaders: headers,
          async nativePromise(plugin: string, name: string, options: unknown) {
            const call = `${plugin}.${name}`
            phone.calls.push({ call, options })
            if (answers[call] === null) throw new Error(`${call} failed`)
            return answers[call] ?? {}
          },
          async nativeCallback(plugin: string, _: string, { eventName }: { eventName: string }, listener: () => void) {
            const event = `${plugin}.${eventName}`
            phone.listeners[event] = [...(phone.listeners[event] ?? []), listener]
            return event
          },
        },
      })
    },
    [plugins, { ...always, ...answers } as Record<string, unknown>, platform] as const,
  )
  return {
    /** Reports an event of the phone, as "App.appUrlOpen". */
    emit: (event: string, data: unknown) =>
      page.evaluate(([name, data]) => window.phone.listeners[name]?.forEach((listener) => listener(data)), [
        event,
        data,
      ] as const),
    calls: () => page.evaluate(() => window.phone.calls),
  }
}

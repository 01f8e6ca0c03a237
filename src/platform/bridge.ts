import type { FileOpenerPlugin } from '@capacitor-community/file-opener'
import type { AppPlugin } from '@capacitor/app'
import { Capacitor, registerPlugin } from '@capacitor/core'
import type { Directory, FilesystemPlugin } from '@capacitor/filesystem'
import { Network } from '@capacitor/network'
import type { ScreenOrientationPlugin } from '@capacitor/screen-orientation'
import type { SplashScreenPlugin } from '@capacitor/splash-screen'
import type { StatusBarPlugin, Style } from '@capacitor/status-bar'
import { bus } from './bus'

export interface Insets {
  top: number
  bottom: number
  left: number
  right: number
}

/**
 * What the phone shell offers. In a browser the plugins are there too, but most refuse:
 * test `isNativePlatform` before using what only a phone has.
 */
export const bridge = {
  get isNativePlatform() {
    return Capacitor.isNativePlatform()
  },
  get platform() {
    return Capacitor.getPlatform() as 'android' | 'ios' | 'web'
  },
  app: registerPlugin<AppPlugin>('App'),
  appUpdate: registerPlugin<{
    getAppUpdateInfo(): Promise<{ updateAvailability: number }>
    openAppStore(): Promise<void>
  }>('AppUpdate'),
  filesystem: registerPlugin<FilesystemPlugin>('Filesystem'),
  documents: 'DOCUMENTS' as Directory.Documents,
  fileOpener: registerPlugin<FileOpenerPlugin>('FileOpener'),
  /** Keeps a sign-in name and password for each server, behind the owner's finger or face. */
  nativeBiometric: registerPlugin<{
    isAvailable(): Promise<{ isAvailable: boolean }>
    verifyIdentity(prompt: { title: string; reason: string; negativeButtonText: string }): Promise<void>
    getCredentials(key: { server: string }): Promise<{ username?: string; password?: string }>
    setCredentials(credentials: { username: string; password: string; server: string }): Promise<void>
    deleteCredentials(key: { server: string }): Promise<void>
  }>('NativeBiometric'),
  network: Network,
  nfc: registerPlugin<{
    isSupported(): Promise<{ supported: boolean }>
    isEnabled(): Promise<{ enabled: boolean }>
    startScanSession(options: { alertMessage: string }): Promise<void>
    stopScanSession(): Promise<void>
    addListener(event: 'nfcTagScanned', listener: (event: { nfcTag: { id: number[] } }) => void): Promise<unknown>
    removeAllListeners(): Promise<void>
  }>('Nfc'),
  safeArea: registerPlugin<{ getSafeAreaInsets(): Promise<{ insets: Insets }> }>('SafeArea'),
  screenOrientation: registerPlugin<ScreenOrientationPlugin>('ScreenOrientation'),
  splashScreen: registerPlugin<SplashScreenPlugin>('SplashScreen'),
  statusBar: registerPlugin<StatusBarPlugin>('StatusBar'),
}

const NARROW_SCREEN = 1000

/** The path that a link opens in the client, or nothing when the link isn't one of the service's. */
export function pathOfDeepLink(link: string, hostSuffix: string): string | undefined {
  if (!hostSuffix || !URL.canParse(link)) return undefined
  const { hostname, pathname, search } = new URL(link)
  if (!hostname.endsWith(hostSuffix)) return undefined
  const target = pathname + search
  return /^\/[^/\\]/.test(target) ? target : undefined
}

/** In the phone shell: portrait on phones, fresh data after a return to the foreground, and links that open the app. */
export function startBridge(open = (path: string) => location.assign(path)) {
  if (!bridge.isNativePlatform) return

  if (screen.width < NARROW_SCREEN) bridge.screenOrientation.lock({ orientation: 'portrait' }).catch(() => {})

  bridge.app.addListener('appStateChange', ({ isActive }) => {
    if (!isActive) return
    if (bridge.platform === 'android') bridge.statusBar.setStyle({ style: 'DARK' as Style })
    bus.emit('initItems')
  })

  bridge.app.addListener('appUrlOpen', ({ url }) => {
    const target = pathOfDeepLink(url, import.meta.env.VITE_DEEP_LINK_SUFFIX)
    if (target) open(target)
  })
}

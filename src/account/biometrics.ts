import { ref } from 'vue'
import type { Credentials } from '@/core/sessionCalls'
import { bridge } from '@/platform/bridge'
import { serviceUrl } from '@/platform/config'
import { t, type TextKey } from '@/platform/texts'

const server = new URL(serviceUrl).host

/** The sign-in name and password that the phone stores. Check the finger or face before you sign in with them. */
export const biometrics = {
  /** Resolves with whether the person passed the phone's check. */
  async verifyIdentity(title: TextKey): Promise<boolean> {
    const prompt = { title: t(title), reason: t(title), negativeButtonText: t('cancel') }
    return bridge.nativeBiometric.verifyIdentity(prompt).then(
      () => true,
      () => false,
    )
  },

  async read(): Promise<Credentials | undefined> {
    const stored = await bridge.nativeBiometric.getCredentials({ server }).catch(() => undefined)
    return stored?.username && stored.password ? { email: stored.username, password: stored.password } : undefined
  },

  store: ({ email, password }: Credentials) =>
    bridge.nativeBiometric.setCredentials({ username: email, password, server }),

  remove: () => bridge.nativeBiometric.deleteCredentials({ server }),
}

/**
 * Whether this phone can check its owner's finger or face (`isAvailable`), and whether it has stored a sign-in
 * (`isSet`). `check` updates both; in a browser they stay false.
 */
export function useBiometrics() {
  const isAvailable = ref(false)
  const isSet = ref(false)

  async function check() {
    if (!bridge.isNativePlatform) return
    const answer = await bridge.nativeBiometric.isAvailable().catch(() => undefined)
    isSet.value = Boolean(await biometrics.read())
    isAvailable.value = answer?.isAvailable ?? false
  }

  return { isAvailable, isSet, check }
}

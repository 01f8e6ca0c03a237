import { useIntervalFn } from '@vueuse/core'
import { ref } from 'vue'
import { config } from '@/platform/config'
import { useRoot } from '@/store'
import { totp } from './totp'

/** What the members' app scans to check in. It changes every half minute. */
export function useKioskCode() {
  const root = useRoot()
  const code = ref('')

  async function update() {
    const { uuid } = root.myGym ?? {}
    if (!uuid || !config.totp_secret) return
    code.value = JSON.stringify({ totp_code: await totp(config.totp_secret, Date.now() / 1000), gym_uuid: uuid })
  }
  useIntervalFn(update, 1000, { immediateCallback: true })
  return code
}

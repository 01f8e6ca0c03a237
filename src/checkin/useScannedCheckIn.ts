import { computed, ref } from 'vue'
import { nextInout } from '@/clients/identity'
import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { statusOf } from '@/core/http'
import { useBeeps } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useCardReads } from './useCardReads'

/** Nobody has the code. Anything else that fails tells nothing about it. */
function isUnknown(error: unknown) {
  const status = statusOf(error) ?? 500
  return status < 500 && status !== 401 && status !== 403
}

/** Checks scanned codes in, one after another; or asks first, with the dialog for a check-in by hand. */
export function useScannedCheckIn(asksFirst: () => boolean) {
  const beeps = useBeeps()
  const checkIn = useCardReads('manual')
  /** The first one is being handled. */
  const codes = ref<string[]>([])

  async function handle(code: string) {
    beeps.eanCardScanned = true
    beeps.scannedCode = code
    if (!asksFirst()) return checkIn(code)
    try {
      const { client, beeps: latest } = (await useClients().checkClientExistenceForUuid([code])).data
      bus.emit('manualBeepClient', [client.id, client.user.name, nextInout(latest)])
    } catch (error) {
      if (!isUnknown(error)) return tellFailure(error)
      await checkIn(code)
    }
  }

  return {
    isRunning: computed(() => codes.value.length > 0),
    async scan(code: string) {
      if (codes.value.includes(code)) return
      codes.value.push(code)
      if (codes.value.length > 1) return
      for (; codes.value[0]; codes.value.shift()) await handle(codes.value[0])
    },
  }
}

import { computed, ref } from 'vue'
import { nextInout } from '@/core/beeps'
import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { isRefusal } from '@/core/http'
import { useBeeps } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useCardReads } from './useCardReads'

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
      if (!isRefusal(error)) return tellFailure(error)
      await checkIn(code) // nobody has the code: the service tells the reader's way
    }
  }

  return {
    isRunning: computed(() => codes.value.length > 0),
    async scan(code: string) {
      if (codes.value.includes(code)) return
      // The next client would take the place of the one who is asked about.
      if (asksFirst() && codes.value.length) return bus.emit('notifyActionError')
      codes.value.push(code)
      if (codes.value.length > 1) return
      for (; codes.value[0]; codes.value.shift()) await handle(codes.value[0])
    },
  }
}

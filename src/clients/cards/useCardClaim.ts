import { onBeforeUnmount, watch } from 'vue'
import { useClients } from '@/store/clients'

/** While a dialog is open that gives somebody a card, one that is read is meant for them, not for a new client. */
export function useCardClaim(isOpen: () => boolean) {
  const clients = useClients()
  watch(
    isOpen,
    (opens, wasOpen) => {
      if (opens || wasOpen) clients.lockedClientDialog = opens
    },
    { immediate: true },
  )
  onBeforeUnmount(() => {
    if (isOpen()) clients.lockedClientDialog = false
  })
}

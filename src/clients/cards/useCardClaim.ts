import { onBeforeUnmount, watch } from 'vue'
import { useClients } from '@/store/clients'

/** While a dialog is open that gives somebody a card, a card that is read is for them, and opens no registration. */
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

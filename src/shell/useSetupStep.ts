import { computed, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { useRoot } from '@/store'

/** Whether a dialog is open that is one of the steps by which a gym gets started: closing it leads back to them. */
export function useSetupStep(dialog: Ref<boolean>) {
  const root = useRoot()
  const router = useRouter()
  return computed({
    get: () => dialog.value,
    set(isOpen) {
      dialog.value = isOpen
      if (!isOpen && root.gettingStarted) router.push('/getting-started')
    },
  })
}

import { computed, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { useRoot } from '@/store'

/** For a dialog that is one of the steps in "getting started": closing it leads back to the steps. */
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

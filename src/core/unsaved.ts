import { useEventListener } from '@vueuse/core'
import { showAlert } from './alerts'
import { navigation } from './navigation'
import { t } from './texts'

/**
 * Keeps what somebody has typed and not saved: the browser asks before a reload, and whoever would close it asks by the
 * returned function, which resolves with whether it may go.
 */
export function useUnsaved(isAtStake: () => boolean) {
  useEventListener('beforeunload', (event) => isAtStake() && !navigation.startsAfresh && event.preventDefault())

  return async () => {
    if (!isAtStake()) return true
    await new Promise((resolve) => setTimeout(resolve)) // else the same Escape would answer it
    return showAlert({
      kind: 'warning',
      title: t('unsaved_changes'),
      text: t('what_you_typed_would_be_lost'),
      cancelText: t('continue_editing'),
      confirmText: t('discard_changes'),
      destroys: true,
      about: 'unsaved',
    })
  }
}

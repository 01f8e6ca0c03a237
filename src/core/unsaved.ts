import { until, useEventListener } from '@vueuse/core'
import { onScopeDispose } from 'vue'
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
    return askToDiscard()
  }
}

const askToDiscard = () =>
  showAlert({
    kind: 'warning',
    title: t('unsaved_changes'),
    text: t('what_you_typed_would_be_lost'),
    cancelText: t('continue_editing'),
    confirmText: t('discard_changes'),
    destroys: true,
    about: 'unsaved',
  })

const pageForms = new Set<{ isAtStake: () => boolean; isSaving: () => boolean }>()

/**
 * The same for a form that stands on a page itself: whatever leads to another page asks, once for all of them, and only
 * after what is being saved has arrived.
 */
export function useUnsavedOnPage(isAtStake: () => boolean, isSaving = () => false) {
  useUnsaved(isAtStake)
  const form = { isAtStake, isSaving }
  pageForms.add(form)
  onScopeDispose(() => pageForms.delete(form))
}

const isAnyAtStake = () => [...pageForms].some(({ isAtStake }) => isAtStake())

export async function mayLeavePage() {
  if (!isAnyAtStake()) return true
  await until(() => [...pageForms].some(({ isSaving }) => isSaving())).toBe(false)
  return !isAnyAtStake() || askToDiscard()
}

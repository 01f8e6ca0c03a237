import { until, useEventListener } from '@vueuse/core'
import { onScopeDispose, shallowReactive } from 'vue'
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

/** What somebody types on a page: a form of `useForm`, or the like. */
type PageForm = () => { changed: boolean; saving?: boolean } | undefined

const pageForms = shallowReactive(new Set<PageForm>())
const isAny = (forms: Iterable<PageForm>, state: 'changed' | 'saving') => [...forms].some((form) => form()?.[state])

/**
 * The same for a form that stands on a page itself: whatever leads to another page asks, once for all of them, and only
 * after what is being saved has arrived.
 */
export function useUnsavedOnPage(form: PageForm) {
  useUnsaved(() => Boolean(form()?.changed))
  pageForms.add(form)
  onScopeDispose(() => pageForms.delete(form))
}

export const isTypedOnPage = () => isAny(pageForms, 'changed')

/** Whether what is typed on the page may go, or in some of its forms. */
export async function mayDiscard(forms: Iterable<PageForm> = pageForms) {
  if (!isAny(forms, 'changed')) return true
  await until(() => isAny(forms, 'saving')).toBe(false)
  return !isAny(forms, 'changed') || askToDiscard()
}

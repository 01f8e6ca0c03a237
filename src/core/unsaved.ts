import { until, useEventListener } from '@vueuse/core'
import { inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'
import { t } from '@/platform/texts'
import { showAlert } from './alerts'
import { navigation } from './navigation'

const within: InjectionKey<Set<() => boolean>> = Symbol('within a dialog')

/** For a dialog: tells whether anything that stands in it protects typed text, which would be lost with the dialog. */
export function useTypedWithin() {
  const parts = new Set<() => boolean>()
  provide(within, parts)
  return () => [...parts].some((isAtStake) => isAtStake())
}

/**
 * Protects typed text that isn't saved. Before a reload the browser asks by itself, and so does a `DialogFrame` around
 * it before it closes. Before closing anything else, call the returned function: it asks, and resolves with whether the
 * text may be lost.
 */
export function useUnsaved(isAtStake: () => boolean) {
  const dialog = inject(within, undefined)
  dialog?.add(isAtStake)
  onScopeDispose(() => dialog?.delete(isAtStake))
  useEventListener('beforeunload', (event) => isAtStake() && !navigation.startsAfresh && event.preventDefault())

  return async () => {
    if (!isAtStake()) return true
    await new Promise((resolve) => setTimeout(resolve)) // else the same Escape would close the question, too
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

/** Whether somebody works in a dialog. If another one opened by itself, it would get what they type and press. */
export const isAtWork = () => document.querySelector('.v-dialog.v-overlay--active:not(.v-bottom-sheet)') !== null

/**
 * Whether the client may be loaded anew: not while a dialog is open, in which somebody may be paying. Asks, if anything
 * typed would be lost; the browser then doesn't ask again.
 */
export async function mayReload() {
  if (isAtWork()) return false
  const isAtStake = !dispatchEvent(new Event('beforeunload', { cancelable: true }))
  return !isAtStake || (navigation.startsAfresh = await askToDiscard())
}

/** A form on a page, such as one of `useForm`. */
type PageForm = () => { changed: boolean; saving?: boolean } | undefined

const pageForms = shallowReactive(new Set<PageForm>())
const isAny = (forms: Iterable<PageForm>, state: 'changed' | 'saving') => [...forms].some((form) => form()?.[state])

/**
 * Protects a form on a page as `useUnsaved` does. Links to other pages ask by themselves: once for all forms of the
 * page, and only after running saves have ended.
 */
export function useUnsavedOnPage(form: PageForm) {
  useUnsaved(() => Boolean(form()?.changed))
  pageForms.add(form)
  onScopeDispose(() => pageForms.delete(form))
}

/** Asks, if there is typed text in these forms, whether it may be lost. */
export async function mayDiscard(forms: Iterable<PageForm> = pageForms) {
  if (!isAny(forms, 'changed')) return true
  await until(() => isAny(forms, 'saving')).toBe(false)
  return !isAny(forms, 'changed') || askToDiscard()
}

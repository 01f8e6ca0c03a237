import { useEventListener } from '@vueuse/core'
import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'
import { addTaker, endRun, isCharacter } from './scanner'

/**
 * Takes every code that the desk's scanner reads, wherever the focus is, while the component is there and `isOn`.
 * Nothing else of the page gets to see it. Of several who want codes, the newest has them.
 */
export function useScanner(take: (code: string) => void, isOn = () => true) {
  let remove = () => {}
  onMounted(() => (remove = addTaker({ take, isOn })))
  onBeforeUnmount(() => remove())
}

const SETTLING = 50

/**
 * Something that lies over the page. Notices don't count: each check-in brings one. Nor does who was found: the list
 * stays open after a check-in by hand, when the next card comes.
 */
const over = (look = '') => `.v-overlay${look}:not(.v-snackbar, :has(.search-results))`
/** Where a scan may be meant for. */
const OTHERS = `input, textarea, [contenteditable="true"], ${over()}`
const OPEN = over('.v-overlay--active')

/**
 * A place on a page that takes codes from when it gets the focus until another element does, so that scans into a
 * search field stay there. A click beside all fields doesn't end it. What somebody types by hand and ends with Enter is
 * a code, too. With `waits` it goes on taking scans while a button has the focus, and again after a dialog: at the desk
 * nobody clicks before each card.
 */
export function useScanArea(
  area: Ref<HTMLElement | null | undefined>,
  take: (code: string) => void,
  { waits = false } = {},
) {
  const hasFocus = ref(false)
  const isListening = ref(false)
  let typed = ''

  const isBehind = () => {
    if (area.value?.closest('.v-overlay:not(.v-overlay--active)')) return true // its menu or dialog is closed
    if (!waits || document.activeElement === area.value) return false
    const nobodyHasFocus = document.activeElement === document.body
    return Boolean(document.querySelector(nobodyHasFocus ? OPEN : `${OPEN} .scanner-target`))
  }
  useScanner(take, () => isListening.value && !isBehind())

  useEventListener(document, 'focusin', ({ target }) => {
    const isArea = target === area.value
    if (isListening.value || isArea) endRun()
    hasFocus.value = isArea
    isListening.value = isArea || (waits && !(target as Element).closest(OTHERS))
    typed = ''
  })
  // Nobody gets the focus when what had it is gone, as after a dialog whose button isn't there any more.
  useEventListener(document, 'focusout', ({ relatedTarget }) => {
    if (!waits || relatedTarget) return
    setTimeout(() => {
      if (document.activeElement === document.body) isListening.value = true
    }, SETTLING)
  })
  useEventListener(document, 'keydown', (event) => {
    if (!hasFocus.value || !(isCharacter(event) || event.key === 'Enter')) return
    event.preventDefault() // nothing scrolls or gets pressed
    if (event.key !== 'Enter') return void (typed += event.key)
    const code = typed
    typed = ''
    if (code) take(code)
  })

  return {
    isListening,
    /** Gives it the focus. */
    listen: () => setTimeout(() => area.value?.focus({ preventScroll: true }), SETTLING),
  }
}

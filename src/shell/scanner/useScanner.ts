import { useEventListener } from '@vueuse/core'
import { getCurrentInstance, onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { addTaker, isCharacter } from './scanner'
import { isSearch } from './traces'

/**
 * Takes every code that the desk's scanner reads, wherever the focus is, while the component is there and `isOn`, and
 * the menu or dialog that it stands in is open. Nothing else of the page gets to see it. Of several who want codes, the
 * newest has them, but none under an open dialog that wants them; with `isLast` it takes only what all others leave.
 */
export function useScanner(take: (code: string) => void, isOn = () => true, { isLast = false } = {}) {
  const { proxy } = getCurrentInstance()!
  const standsIn = (selector: string) => {
    const node: Node = proxy!.$el
    const element = node instanceof Element ? node : node.parentElement
    return Boolean(element?.closest(selector))
  }
  const isClosed = () => standsIn('.v-overlay:not(.v-overlay--active)')
  const isInDialog = () => standsIn('.v-dialog')
  let remove = () => {}
  function follow(isWanted: boolean) {
    remove()
    remove = isWanted ? addTaker({ take, isOn: () => isOn() && !isClosed(), isInDialog, isLast }) : () => {}
  }
  onMounted(() => watch(isOn, follow, { immediate: true, flush: 'sync' }))
  onBeforeUnmount(() => remove())
}

const SETTLING = 50

/** A place on a page that shows whether it gets the next scan. While it has the focus, a code can be typed there by hand. */
export function useScanArea(area: Ref<HTMLElement | null | undefined>, take: (code: string) => void) {
  const isListening = ref(true)
  const hasFocus = ref(false)
  let typed = ''

  useEventListener(document, 'focusin', ({ target }) => {
    isListening.value = !isSearch(target)
    hasFocus.value = target === area.value
    typed = ''
  })
  useEventListener(document, 'focusout', ({ relatedTarget }) => {
    if (!relatedTarget) isListening.value = true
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
    /** Gives it the focus; a polite one leaves it to whoever has begun to search meanwhile. */
    listen: ({ isPolite = false } = {}) =>
      setTimeout(() => {
        if (!isPolite || !isSearch(document.activeElement)) area.value?.focus({ preventScroll: true })
      }, SETTLING),
  }
}

import { useEventListener } from '@vueuse/core'
import { getCurrentInstance, onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { addTaker, isCharacter } from './scanner'
import { isSearch } from './traces'

/**
 * Takes the codes of the desk's scanner, wherever the focus is, while the component is there, `isOn` is true, and the
 * menu or dialog around it is open. If several wait for codes, the newest gets them, but none below an open dialog that
 * waits as well. With `isLast` it gets only what no other takes.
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
    event.preventDefault() // or a key could scroll the page or press something
    if (event.key !== 'Enter') return void (typed += event.key)
    const code = typed
    typed = ''
    if (code) take(code)
  })

  return {
    isListening,
    /** Gives the place the focus, but with `isPolite` not while somebody is in a search field. */
    listen: ({ isPolite = false } = {}) =>
      setTimeout(() => {
        if (!isPolite || !isSearch(document.activeElement)) area.value?.focus({ preventScroll: true })
      }, SETTLING),
  }
}

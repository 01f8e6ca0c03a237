import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'
import { useBus } from '@/core/bus'

const SETTLING = 50

/**
 * Takes what a barcode scanner types: characters and then Enter, from when the element gets the focus until another
 * one does. A click beside all fields doesn't end it.
 */
export function useScanner(element: Ref<HTMLElement | null | undefined>, take: (code: string) => void) {
  const isListening = ref(false)
  let code = ''

  function follow({ target }: FocusEvent) {
    isListening.value = target === element.value
    code = ''
  }

  function read(event: KeyboardEvent) {
    if (!isListening.value || event.ctrlKey || event.metaKey || event.altKey) return
    if (event.key.length === 1) code += event.key
    else if (event.key !== 'Enter') return
    event.preventDefault() // nothing scrolls or gets pressed
    if (event.key !== 'Enter') return
    const scanned = code
    code = ''
    if (scanned) take(scanned)
  }

  useBus('releaseScanFocus', () => {
    isListening.value = false
    element.value?.blur() // so that a click listens again
  })
  onMounted(() => {
    document.addEventListener('focusin', follow)
    document.addEventListener('keydown', read)
    setTimeout(() => element.value?.focus(), SETTLING)
  })
  onBeforeUnmount(() => {
    document.removeEventListener('focusin', follow)
    document.removeEventListener('keydown', read)
  })

  return isListening
}

import { computed, ref } from 'vue'
import { bus } from '@/platform/bus'

const MINIMUM = 120
const HIDDEN = -50

/** Whether nothing around the finger, nor the page, could still scroll up. */
function isAtTop(target: EventTarget | null) {
  for (let element = target as Element | null; element; element = element.parentElement)
    if (element.scrollTop > 0) return false
  return true
}

const lock = (locked: boolean) => (document.documentElement.style.overflowY = locked ? 'hidden' : '')

/** Pulling a page down from its very top reloads what it shows. */
export function usePull() {
  const largest = innerHeight / 10
  const pull = ref(0)
  const isRefreshing = ref(false)
  const isShown = ref(false)
  const isFar = ref(false)
  const direction = ref<'down' | 'up'>()
  let startX = 0
  let startY = 0
  let isActive = false
  let isFresh = false

  function start({ target, touches }: TouchEvent) {
    if (!isAtTop(target)) return
    isActive = isFresh = true
    startX = touches[0]!.clientX
    startY = touches[0]!.clientY
  }

  function move({ touches, defaultPrevented }: TouchEvent) {
    if (touches.length > 1) return
    if (defaultPrevented) isActive = false // the finger drags something on the page
    const distance = touches[0]!.clientY - startY
    direction.value = distance > 0 ? 'down' : 'up'
    if (direction.value === 'up' && isFresh) isActive = false
    if (!isActive) return lock(false)
    const aside = Math.abs(touches[0]!.clientX - startX) // a thumb also moves down while it scrolls sideways
    if (distance > 0 && distance <= Math.max(MINIMUM, aside)) return

    lock(true)
    pull.value = Math.min(distance, largest)
    isFar.value = pull.value > largest * 0.9
    if (pull.value > largest * 0.1) {
      isShown.value = true
      isFresh = false
    }
  }

  function hide() {
    pull.value = HIDDEN
    isRefreshing.value = isFar.value = false
    setTimeout(() => (isShown.value = false), 200)
  }

  function end() {
    isActive = false
    lock(false)
    if (isRefreshing.value) return // the last pull is still being shown
    if (pull.value <= largest * 0.8) return hide()
    bus.emit('initItems')
    isRefreshing.value = true
    setTimeout(hide, 1000)
  }

  const top = computed(() => (pull.value ? pull.value * 0.6 : HIDDEN))
  return { isShown, isRefreshing, isFar, direction, top, start, move, end }
}

import { useEventListener } from '@vueuse/core'
import type { Ref } from 'vue'

/** A finger opens the panel if it starts within this many pixels of the edge. */
const EDGE = 25
/** A finger has to move this many pixels before its direction counts. */
const SLOP = 3
/** A quick swipe (px/ms) opens or closes the panel however short it was. */
const FLICK = 0.4

/** The panel at the right edge follows a finger, out and in. */
export function usePanelSwipe(panel: Ref<HTMLElement | null>, isOpen: Ref<boolean>, isOn: () => boolean) {
  let start: { x: number; y: number; time: number } | undefined
  let moved = 0
  let isMoving = false

  const shift = () =>
    Math.min(Math.max((isOpen.value ? 0 : panel.value!.offsetWidth) + moved, 0), panel.value!.offsetWidth)

  function begin({ target, touches, timeStamp }: TouchEvent) {
    if (isMoving) return // a second finger
    start = undefined
    const { clientX: x, clientY: y } = touches[0]!
    const isOver = Boolean((target as Element).closest('.v-overlay')) // a menu or a dialog
    if (touches.length === 1 && isOn() && !isOver && (isOpen.value || x > innerWidth - EDGE))
      start = { x, y, time: timeStamp }
  }

  function move({ touches }: TouchEvent) {
    if (!start) return
    moved = touches[0]!.clientX - start.x
    const down = Math.abs(touches[0]!.clientY - start.y)
    if (!isMoving && Math.max(Math.abs(moved), down) <= SLOP) return
    if (!isMoving && down >= Math.abs(moved)) return (start = undefined)
    isMoving = true
    Object.assign(panel.value!.style, {
      transform: `translateX(${shift()}px)`,
      transition: 'none',
      visibility: 'visible',
    })
  }

  function end({ timeStamp }: TouchEvent) {
    if (!isMoving || !start) return
    const speed = moved / (timeStamp - start.time)
    const opens = Math.abs(speed) > FLICK ? speed < 0 : shift() < panel.value!.offsetWidth / 2
    panel.value!.removeAttribute('style')
    isMoving = false
    isOpen.value = opens
  }

  useEventListener('touchstart', begin, { passive: true })
  useEventListener('touchmove', move, { passive: true })
  useEventListener(['touchend', 'touchcancel'], end, { passive: true })
}

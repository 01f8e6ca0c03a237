import { useRafFn } from '@vueuse/core'
import { nextTick, shallowRef, type Ref } from 'vue'

/** The list scrolls while the pointer is this near to its edge. */
const EDGE = 40

/** The new place of the dragged row: behind all rows whose middle is above the pointer. */
function placeAt(y: number, rows: Pick<HTMLElement, 'offsetTop' | 'offsetHeight'>[], dragged: number) {
  return rows.filter((row, index) => index !== dragged && row.offsetTop + row.offsetHeight / 2 < y).length
}

/**
 * Brings the rows of a list into another order: with the mouse anywhere on a row, with a finger on its handle, with the
 * arrow keys on the handle. The list is the element that scrolls, its children are the rows, and a handle is a button.
 */
export function useDragOrder<Item>(items: Ref<Item[]>) {
  const dragged = shallowRef<Item>()
  let list: HTMLElement
  let pointer = 0

  function move(item: Item, to: number) {
    const others = items.value.filter((other) => other !== item)
    if (to >= 0 && to <= others.length) items.value = others.toSpliced(to, 0, item)
  }

  function follow() {
    const { top, bottom } = list.getBoundingClientRect()
    list.scrollTop += Math.min(0, pointer - top - EDGE) / 4 + Math.max(0, pointer - bottom + EDGE) / 4
    const from = items.value.indexOf(dragged.value!)
    const to = placeAt(pointer - top + list.scrollTop, [...list.children] as HTMLElement[], from)
    if (to !== from) move(dragged.value!, to)
  }
  const frames = useRafFn(follow, { immediate: false })

  function drop() {
    frames.pause()
    dragged.value = undefined
  }

  return {
    dragged,
    /** What the list listens to. */
    listeners: {
      pointerdown(event: PointerEvent) {
        list = event.currentTarget as HTMLElement
        const target = event.target as Element
        const row = [...list.children].findIndex((child) => child.contains(target))
        const isMeant = event.pointerType === 'mouse' ? event.button === 0 : target.closest('button')
        if (row < 0 || !isMeant) return
        pointer = event.clientY
        dragged.value = items.value[row]
        list.setPointerCapture(event.pointerId) // a row would lose the pointer: it is taken out when it moves
        frames.resume()
      },
      pointermove: (event: PointerEvent) => (pointer = event.clientY),
      lostpointercapture: drop,
    },
    async press(event: KeyboardEvent, item: Item) {
      const step = { ArrowUp: -1, ArrowDown: 1 }[event.key]
      if (!step) return
      event.preventDefault()
      const handle = event.currentTarget as HTMLElement
      move(item, items.value.indexOf(item) + step)
      await nextTick()
      handle.focus()
    },
  }
}

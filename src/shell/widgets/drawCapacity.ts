import { h } from 'vue'
import './capacity-bar.css'

interface Places {
  capacity: number | string | null
  capacityUsed: number | string
}

/** How full an event or a slot is, as `<component :is="drawCapacity(entry, isBusy)" />`. */
export function drawCapacity({ capacity, capacityUsed }: Places, isBusy = false) {
  const percent = Math.min(100, (100 / Number(capacity)) * Number(capacityUsed) || 0)
  const text = `${capacityUsed} / ${capacity}`
  return h(
    'div',
    { class: ['capacity-bar', { 'capacity-bar-busy': isBusy }], role: 'img', 'aria-label': text, 'data-tip': text },
    [h('div', { style: { width: `${percent}%` } })],
  )
}

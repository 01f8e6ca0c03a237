/*
 * Draws a bar filled by the share of used places, with the exact numbers as its label and tip.
 */
import { h } from 'vue'
import type { CalendarEntry } from '../entry'
import './capacity-bar.css'

/** How full an event is, as `<component :is="drawCapacity(entry, isBusy)" />`. */
export function drawCapacity(
  { capacity, capacityUsed }: Pick<CalendarEntry, 'capacity' | 'capacityUsed'>,
  isBusy: boolean,
) {
  // 12 of 10 is cut to 100, and 0 of 0, which gives NaN, becomes 0.
  const percent = Math.min(100, (100 / Number(capacity)) * Number(capacityUsed) || 0)
  const text = `${capacityUsed} / ${capacity}`
  return h(
    'div',
    { class: ['capacity-bar', { 'capacity-bar-busy': isBusy }], role: 'img', 'aria-label': text, 'data-tip': text },
    [h('div', { style: { width: `${percent}%` } })],
  )
}

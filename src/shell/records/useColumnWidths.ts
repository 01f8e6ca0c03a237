import { useMutationObserver, useResizeObserver } from '@vueuse/core'
import { computed, h, reactive, ref, watch, type Ref } from 'vue'
import { useDisplay } from 'vuetify'
import { contentOf, titleOf, type Column, type Content } from './columns'

/** For each kind of content: the least width, and the width that is enough. */
const usual: Record<Content, [least: number, enough: number]> = {
  name: [140, 260],
  text: [100, 180],
  date: [104, 170],
  amount: [84, 120],
  value: [64, 150],
}
/** The key of the last column, which holds the buttons. */
const BUTTONS = ' buttons'
/** The most that a single long word can claim, so that it doesn't take the room of other columns. */
const MOST = 280
/** In a small window, a list has to be this wide to be shown as a table. */
const RECORD = 900

/**
 * Shares the width out: first the least width of each column, then up to what is enough, then the rest. Gives undefined
 * if there is no room for all.
 */
export function shareWidth(width: number, columns: { least: number; enough: number }[]) {
  const sum = (key: 'least' | 'enough') => columns.reduce((total, column) => total + column[key], 0)
  const more = width - sum('least')
  if (more < 0) return
  const part = Math.min(1, more / (sum('enough') - sum('least') || 1))
  const stretch = Math.max(1, width / sum('enough'))
  return columns.map(({ least, enough }) => (least + (enough - least) * part) * stretch)
}

/** Widths that were too narrow before. They are remembered, so that nothing moves when the list opens again. */
const known = new Map<string, Record<string, number>>()

/**
 * Fits the columns of a table to what they hold. It looks at the rows as they are laid out, right before they are
 * painted, and only ever widens a column, so that paging moves nothing back and forth. Where the columns have no room
 * beside each other, `isTable` is false.
 */
export function useColumnWidths<Row>(
  table: Ref<HTMLElement | null>,
  columns: () => Column<Row>[],
  /** How many buttons a row has. */
  actions: () => number,
) {
  const { lgAndUp } = useDisplay()
  const width = ref(0)
  /** The element around the table is measured, since the table itself never gets narrower than its columns. */
  const area = () => table.value?.parentElement
  useResizeObserver(area, ([entry]) => (width.value = entry!.contentRect.width))

  const found = computed(() => {
    const key = columns().map(titleOf).join()
    if (!known.has(key)) known.set(key, reactive({}))
    return known.get(key)!
  })
  const needs = computed(() =>
    columns().map((column, index) => {
      const [usualLeast, enough] = usual[contentOf(column, index)]
      const least = Math.max(usualLeast, column.width ?? 0, found.value[column.key] ?? 0)
      return { least, enough: Math.max(least, enough) }
    }),
  )
  const buttons = computed(() => (actions() ? Math.max(80, actions() * 40 + 28, found.value[BUTTONS] ?? 0) : 0))
  const shares = computed(() => shareWidth(width.value - buttons.value, needs.value))
  const isTable = computed(() => !width.value || (Boolean(shares.value) && (lgAndUp.value || width.value >= RECORD)))

  function look() {
    isLooking = false
    if (!isTable.value || !width.value) return
    const wider: Record<string, number> = {}
    const keys = [...columns().map(({ key }) => key), BUTTONS]
    for (const row of table.value?.querySelectorAll<HTMLTableRowElement>(':scope > * > tr:not(.record-below)') ?? [])
      keys.forEach((key, index) => {
        const cell = row.cells[index]
        if (!cell || cell.scrollWidth <= cell.clientWidth || cell.matches('td.holds-text')) return
        wider[key] = Math.min(MOST, Math.max(wider[key] ?? 0, cell.scrollWidth + 1))
      })
    Object.assign(found.value, wider)
  }
  let isLooking = false
  function lookSoon() {
    if (!isLooking) requestAnimationFrame(look)
    isLooking = true
  }
  useMutationObserver(table, lookSoon, { childList: true, subtree: true, characterData: true })
  watch(shares, lookSoon, { flush: 'post' }) // a column that has got wider leaves less to the others

  /** A component of its own, so that new widths don't draw the rows again. */
  const drawColumns = () =>
    shares.value && [...shares.value, buttons.value].map((share) => h('col', { style: { width: `${share}px` } }))
  return { isTable, drawColumns }
}

import { computed, ref, watch, type Ref } from 'vue'
import { searcher } from '@/core/search'
import { storage } from '@/platform/storage'
import { currentLanguage } from '@/platform/texts'
import { sorted, valueOf, type Column, type Sort } from './columns'

/** How many rows a page has; the device remembers it for each list that has a name. */
export function useRowCount(name?: string, usual = 10) {
  const key = `defaultPaginationItemsPerPage-${name}`
  const count = ref((name && storage.get<number>(key)) || usual)
  if (name) watch(count, (rows) => storage.set(key, rows))
  return count
}

/** Searches, sorts and pages records that are all there. */
export function useRecords<Row>(
  rows: () => Row[],
  columns: () => Column<Row>[],
  { search, sort, page, count }: { search: Ref<string>; sort: Ref<Sort[]>; page: Ref<number>; count: Ref<number> },
) {
  const find = computed(() => searcher(rows(), (row) => columns().map((column) => valueOf(column, row))))
  const found = computed(() => find.value(search.value))
  const inOrder = computed(() => sorted(found.value, columns(), sort.value, currentLanguage.value))

  watch([search, page], ([, number], [, former]) => {
    if (number === former) page.value = 1 // unless the address has brought both
  })
  const shown = computed(() => {
    if (count.value <= 0) return inOrder.value
    const start = (page.value - 1) * count.value
    return inOrder.value.slice(start, start + count.value)
  })
  return { shown, total: computed(() => found.value.length) }
}

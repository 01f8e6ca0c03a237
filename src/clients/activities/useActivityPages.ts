import { useDebounceFn } from '@vueuse/core'
import { computed, reactive, toRefs, watch } from 'vue'
import { useClients } from '@/store/clients'
import type { ClientActivity } from '@/store/client-activities'
import { keyOf } from './activity'

const ROWS = 10
/** Several changes in a row lead to one request. */
const PAUSE = 500

const blank = () => ({ activities: [] as ClientActivity[], total: undefined as number | undefined, offset: 1 })

/** A client's timeline, page by page. `total` counts the pages and `offset` is the next one. */
export function useActivityPages(clientId: () => number) {
  const list = reactive({ ...blank(), loading: false, failed: false })
  let newest = 0

  async function load() {
    const request = ++newest
    try {
      const { data } = await useClients().getClientActivity([clientId(), list.offset])
      if (request !== newest) return
      if (list.offset === 1) list.activities = []
      // New entries move older ones to the next page, so this page may repeat some that are in the list already.
      const known = new Set(list.activities.map(keyOf))
      list.activities.push(...data.activities.data.filter((activity) => !known.has(keyOf(activity))))
      list.total = Math.ceil(data.activities.total / ROWS)
      list.offset++
    } catch {
      if (request === newest) list.failed = true
    } finally {
      if (request === newest) list.loading = false
    }
  }
  const loadSoon = useDebounceFn(load, PAUSE)

  function getClientActivity() {
    Object.assign(list, { loading: true, failed: false })
    loadSoon()
  }

  /**
   * Starts over. The old list stays until the new first page is there. An answer that is still on its way is dropped.
   */
  function init() {
    newest++
    list.offset = 1
    getClientActivity()
  }
  watch(
    clientId,
    () => {
      Object.assign(list, blank())
      init()
    },
    { immediate: true },
  )

  return {
    ...toRefs(list),
    hasMore: computed(() => list.total !== undefined && list.offset <= list.total),
    getClientActivity,
    init,
  }
}

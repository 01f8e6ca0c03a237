import { watchDebounced } from '@vueuse/core'
import { reactive, ref, watch } from 'vue'
import { useRoute, useRouter, type LocationQuery } from 'vue-router'
import { useLoad } from '@/core/load'
import { usePermissions } from '@/core/permissions'
import { storage } from '@/core/storage'
import type { TicketType } from '@/store/client-tickets'
import { useClients } from '@/store/clients'
import { isAdministrative } from './identity'

const ROWS = 'defaultPaginationItemsPerPage-clients'
const TYPING = 300
const CHOOSING = 500

/** The part of the question that lies in the address, so that a reload or a link shows the same list. */
export const readAddress = ({ search, page, tickets_filter_type, tickets_filter }: LocationQuery) => ({
  search: String(search ?? ''),
  page: Number(page) || 1,
  filterKind: tickets_filter_type === 'template' ? ('template' as const) : ('type' as const),
  filter: (tickets_filter ? String(tickets_filter).split(',') : []).map((value) =>
    Number.isNaN(Number(value)) ? (value as TicketType) : Number(value),
  ),
})

export const writeAddress = ({ search, page, filterKind, filter }: ReturnType<typeof readAddress>) => ({
  search: search || undefined,
  page: page > 1 ? String(page) : undefined,
  tickets_filter_type: filterKind === 'template' ? filterKind : undefined,
  tickets_filter: filter.length ? filter.join(',') : undefined,
})

/** The gym's clients, which the service pages, sorts and filters. What narrows the list leads to its first page. */
export function useClientList() {
  const route = useRoute()
  const router = useRouter()
  const permissions = usePermissions()

  const address = readAddress(route.query)
  const typed = ref(address.search)
  const chosen = ref(address.filter)
  const categories = ref<number[]>([])
  const list = reactive({
    ...address,
    sort: [{ key: 'created_at', order: 'desc' }] as { key: string; order: 'asc' | 'desc' }[],
    rows: storage.get<number>(ROWS) ?? 10,
    categories: [] as number[],
  })
  const narrow = (change: Partial<typeof list>) => Object.assign(list, change, { page: 1 })

  /** Takes the typed text at once, as Enter and the clear button ask. */
  const search = () => typed.value !== list.search && narrow({ search: typed.value })
  watchDebounced(typed, search, { debounce: TYPING })
  watch(typed, (text) => text || search())
  watchDebounced(chosen, (filter) => narrow({ filter }), { debounce: CHOOSING })
  watch(categories, (ids) => narrow({ categories: ids }))
  watch(
    () => list.rows,
    (rows) => storage.set(ROWS, rows),
  )

  function switchFilterKind() {
    chosen.value = []
    narrow({ filterKind: list.filterKind === 'type' ? 'template' : 'type', filter: [] })
  }

  watch(
    () => writeAddress(list),
    (query) => router.replace({ query: { ...route.query, ...query } }),
  )

  const clients = useLoad(
    async ({ page, sort: [by], rows, search: text, filterKind, filter, categories: ids }) => {
      const { data } = await useClients().getClients([
        page,
        by?.key ?? null,
        by?.order === 'desc',
        rows,
        text,
        filterKind,
        filter,
        ids,
      ])
      return data.clients
    },
    { question: () => ({ ...list }), keepsFormer: true },
  )
  /** Other staff don't see who works here, though the total counts them. */
  const visible = () => (clients.data?.data ?? []).filter((client) => permissions.isOwner || !isAdministrative(client))

  return { list, typed, chosen, categories, clients, visible, search, switchFilterKind }
}

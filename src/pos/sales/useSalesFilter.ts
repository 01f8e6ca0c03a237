import dayjs from 'dayjs'
import { computed } from 'vue'
import { usePermissions } from '@/core/permissions'
import { useToday } from '@/core/today'
import { useListAddress } from '@/shell/records/useListAddress'
import { daysOf } from '@/stats/dateRanges'
import { useOfferedDays } from '@/stats/offeredDays'
import type { SalesVisibility } from '@/store/orders'

/** The tabs of the sales page. */
export type SalesTab =
  'orders-list' | 'products-list' | 'tickets-list' | 'canceled-products-list' | 'wordline-daily-closings'

/** The filters of the sales page, and which of them the open tab has. Filters that aren't shown have no effect. */
export function useSalesFilter(tab: () => SalesTab) {
  const permissions = usePermissions()
  // Managers may only choose "today" and "yesterday" unless they have a further right, so they begin with today.
  const today = useToday()
  const days = computed(() => daysOf(permissions.isOwner ? 'last-30-days' : 'today', dayjs(today.value)))
  const address = useListAddress({
    period: ['from', 'to'],
    mayChoose: useOfferedDays(),
    count: 20,
    waitsForPause: true,
    filters: () => ({
      from: days.value[0],
      to: days.value[1],
      staff: null as number | null,
      methods: [] as string[],
      visibility: null as SalesVisibility,
      pending: false,
      categories: [] as string[],
      products: [] as number[],
    }),
  })

  const isOfSales = computed(() => ['orders-list', 'products-list', 'tickets-list'].includes(tab()))
  const includesCards = (methods: string[]) => !methods.length || methods.includes('card_payment')
  const shows = computed(() => ({
    visibility: isOfSales.value && permissions.isOwnerOrHasPermissionTo('can_no_sale_evidence'),
    staff: tab() !== 'wordline-daily-closings',
    products: tab() === 'products-list',
    pending: tab() === 'orders-list' && includesCards(address.list.methods),
  }))

  const asked = computed(() => {
    const { visibility, pending, ...filter } = address.question()
    return {
      ...filter,
      visibility: shows.value.visibility ? visibility : null,
      pending: pending && includesCards(filter.methods),
    }
  })
  return { ...address, shows, asked }
}

export type SalesFilter = ReturnType<typeof useSalesFilter>
export type AskedSales = SalesFilter['asked']['value']

/** The props of each list on the page. */
export interface ListProps {
  filter: AskedSales
  table: SalesFilter['table']['value']
}

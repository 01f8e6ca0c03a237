import { computed, ref, watch } from 'vue'
import { steadyQuestion, useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'
import { useAdminMarketingEntries, type MarketingEntryFilter } from '@/store/admin/marketing_entries'
import { findLeads } from './lead'

const filters = { statuses: [] as string[], tags: [] as string[], locale: '' }

/** The leads, which the service filters and the page searches, and the one that is open beside them. */
export function useLeads() {
  const { list, question, settle, table } = useListAddress({ name: 'leads', count: 100, filters })
  const filter = steadyQuestion((): MarketingEntryFilter => {
    const { locale, tags, statuses } = question()
    return [locale || undefined, tags, statuses]
  })
  const leads = useLoad(
    async (asked) => (await useAdminMarketingEntries().getMarketingEntries(asked)).data.marketing_entries,
    { question: filter, keepsFormer: true },
  )
  useBus('initItems', leads.load)

  const selectedId = ref<number>()
  const selected = computed(() => leads.data?.find(({ id }) => id === selectedId.value))
  const found = computed(() => findLeads(leads.data ?? [], list.search))
  watch(found, (rows) => rows.length && !selected.value && (selectedId.value = rows[0]!.id))

  return {
    list,
    filter,
    settle,
    leads,
    /** The rows are searched already, so the table mustn't search them again. */
    table: computed(() => ({ ...table.value, search: '' })),
    found,
    selectedId,
    selected,
  }
}

import { computed, reactive, watch } from 'vue'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { daysOf } from '@/stats/dateRanges'
import { useClients } from '@/store/clients'

const thisMonth = () => {
  const [from, to] = daysOf('this-month')
  return { from, to }
}

/** What a client did within a period. Each time somebody comes to these tabs, they start with the current month. */
export function useClientFigures(id: string, areShown: () => boolean) {
  const period = reactive(thisMonth())
  watch(areShown, () => Object.assign(period, thisMonth()), { flush: 'sync' })

  const question = computed(() => (areShown() && period.from && period.to ? { ...period } : undefined))
  const figures = useLoad(async ({ from, to }) => (await useClients().getStats([id, from, to])).data, {
    question: () => question.value,
    onFailure: (error) => tellFailure(error),
  })
  return { period, figures }
}

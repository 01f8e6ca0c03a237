import dayjs from 'dayjs'
import { computed, watch } from 'vue'
import { bus, useBus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { useToday } from '@/core/today'
import { isSame } from '@/core/utilities'
import { useListAddress } from '@/shell/records/useListAddress'
import { useStats } from '@/store/stats'
import { daysOf } from '../dateRanges'

export type StatsTab =
  'attendance' | 'clients' | 'advanced-attendance' | 'tickets' | 'products' | 'events' | 'employees' | 'memberships'

/** What staff change again within this time, in milliseconds, is asked for only once. */
const WAIT = 200
const WAIT_FOR_CHIPS = 400

/**
 * The figures of the tabs under the choices they belong to. Those of a tab are asked for when it opens, when it is open
 * and another period is chosen, and on `reload`. Out of sight they stay as they were.
 */
export function useStatistics(tab: () => StatsTab) {
  const stats = useStats()
  const today = useToday()
  const { list: filter } = useListAddress({
    period: ['from', 'to'],
    filters() {
      const [from, to] = daysOf('this-month', dayjs(today.value))
      return {
        from,
        to,
        trainer: null as number | null,
        calendar: null as number | null,
        /** Of the memberships whose renewals are counted; none are all. */
        templates: [] as number[],
      }
    },
  })

  const all: { serves: (tab: StatsTab) => boolean; reload: () => void }[] = []

  function figures<Choices, Figures>(
    tabs: StatsTab[],
    choices: () => Choices,
    ask: (choices: Choices) => Promise<{ data: Figures }>,
    wait = WAIT,
  ) {
    const isOpen = () => tabs.includes(tab())
    const asked = computed<Choices | undefined>((former) => {
      const next = isOpen() ? choices() : former
      return isSame(next, former) ? former : next
    })
    const source = useLoad(async (chosen: Choices) => (await ask(chosen)).data, {
      question: () => asked.value,
      wait,
      onFailure: (error) => tellFailure(error),
    })
    const reload = () => source.loading || source.load()
    watch(isOpen, (opens) => opens && reload())
    all.push({ serves: (open) => tabs.includes(open), reload })
    return source
  }

  const period = (): [string, string] => [filter.from, filter.to]
  const classes = (): [string, string, number | null, number | null] => [...period(), filter.trainer, filter.calendar]

  const sources = {
    basic: figures(['attendance', 'tickets', 'advanced-attendance'], period, stats.getBasicStats),
    clientsInGym: figures(['clients'], period, stats.getClientsInGymStats),
    renewals: figures(
      ['clients'],
      (): [string, string, number[]] => [...period(), [...filter.templates]],
      stats.getClientChargedTicketsStats,
      WAIT_FOR_CHIPS,
    ),
    products: figures(['products'], period, stats.getProductStats),
    events: figures(['events'], classes, stats.getEventStats),
    profits: figures(['events'], classes, stats.getProfitStats),
    employees: figures(['employees'], period, stats.getEmployeeStats),
  }

  /** The payments of memberships load themselves. */
  function reload() {
    if (tab() === 'memberships') bus.emit('reloadMembershipPayments')
    for (const one of all) if (one.serves(tab())) one.reload()
  }
  useBus('initItems', () => tab() !== 'memberships' && reload())

  return {
    filter,
    ...sources,
    reload,
    get loading() {
      return Object.values(sources).some((source) => source.loading)
    },
  }
}

export type Statistics = ReturnType<typeof useStatistics>

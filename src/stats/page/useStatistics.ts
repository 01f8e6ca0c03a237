import dayjs from 'dayjs'
import { watch } from 'vue'
import { tellFailure } from '@/core/failures'
import { steadyQuestion, useLoad } from '@/core/load'
import { useToday } from '@/core/today'
import { bus, useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'
import { useStats } from '@/store/stats'
import { daysOf } from '../dateRanges'
import { useOfferedDays } from '../offeredDays'

export type StatsTab =
  'attendance' | 'clients' | 'advanced-attendance' | 'tickets' | 'products' | 'events' | 'employees' | 'memberships'

/** When staff change several filters within this time, in milliseconds, the figures are loaded only once. */
const WAIT = 200
const WAIT_FOR_CHIPS = 400

/**
 * The figures of all tabs, for the chosen period and filters. Those of a tab are loaded when it opens, when a filter
 * changes while it is open, and by `reload`. The figures of hidden tabs stay as they were.
 */
export function useStatistics(tab: () => StatsTab) {
  const stats = useStats()
  const today = useToday()
  const { list: filter } = useListAddress({
    period: ['from', 'to'],
    mayChoose: useOfferedDays(),
    filters() {
      const [from, to] = daysOf('this-month', dayjs(today.value))
      return {
        from,
        to,
        trainer: null as number | null,
        calendar: null as number | null,
        /** The ids of the memberships whose renewals are counted. Without any, all are. */
        templates: [] as number[],
      }
    },
  })

  const reloads: { serves: (tab: StatsTab) => boolean; reload: () => void }[] = []

  function figures<Choices, Figures>(
    tabs: StatsTab[],
    choices: () => Choices,
    ask: (choices: Choices) => Promise<{ data: Figures }>,
    wait = WAIT,
  ) {
    const isOpen = () => tabs.includes(tab())
    const source = useLoad(async (chosen: Choices) => (await ask(chosen)).data, {
      question: steadyQuestion<Choices | undefined>((former) => (isOpen() ? choices() : former)),
      wait,
      onFailure: (error) => tellFailure(error),
    })
    const reload = () => source.loading || source.load()
    watch(isOpen, (opens) => opens && reload())
    reloads.push({ serves: (open) => tabs.includes(open), reload })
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

  /** Loads the figures of the open tab again. Membership payments are loaded by their own list, which gets an event. */
  function reload() {
    if (tab() === 'memberships') bus.emit('reloadMembershipPayments')
    for (const figure of reloads) if (figure.serves(tab())) figure.reload()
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

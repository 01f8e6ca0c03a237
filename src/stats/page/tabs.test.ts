import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Gym } from '@/store/gyms'
import { useRoot } from '@/store'
import type { BasicStats } from '@/store/stats'
import AttendanceTab from './AttendanceTab.vue'
import CriticalStock from './CriticalStock.vue'
import EventsTab from './EventsTab.vue'
import type { Statistics } from './useStatistics'

const clients = {
  totalClients: 120,
  registeredClientsIcon: 'mdi-minus-circle',
  registeredClientsDifferencePercent: 12,
  registeredClientsText: 'fewer',
  registeredClientsDescription: 'Before: <b>33</b>',
  registeredClientsTotal: 29,
  bestDays: [0, 0, 0, 0, 0, 0, 0],
  bestDay: null,
}
const figures = {
  stats_visits: [],
  stats_visits_gender_graph: { men: 3 },
  stats_clients: clients,
  stats_gym: { stats_training_avg: 59.6 },
  per_day_visits: 3.457,
} as unknown as BasicStats

function rowsOf(props: { figures?: BasicStats }) {
  const tab = mount(AttendanceTab, {
    props,
    global: { stubs: ['AttendanceInPeriod', 'BestDaysRadarChart', 'VisitsGenderChart'] },
  })
  return (text: string) => tab.findAll('.figure-row').find((row) => row.text().includes(text))
}

it('shows the figures of the visits, also those that the service leaves out', () => {
  const row = rowsOf({ figures })
  const valueOf = (text: string) => row(text)!.get('.figure-row-line > strong').text()
  const titles = ['Total number of visits', 'Average visits per day', 'Average exercise time', 'Active clients']
  expect(titles.map(valueOf)).toEqual(['3', '3.46', '1h 0m', ''])
})

it('marks a fall in red', () => {
  expect(rowsOf({ figures })('New clients in the period (12% fewer)')!.classes()).toContain('figure-error')
})

it('leaves out the rows without figures, but not while they are loading', () => {
  const empty = { ...figures, per_day_visits: 0, stats_clients: { ...clients, registeredClientsIcon: '' } }
  const titles = ['New clients', 'Average visits per day']
  expect(titles.map((title) => Boolean(rowsOf({ figures: empty })(title)))).toEqual([false, false])
  expect(titles.map((title) => Boolean(rowsOf({})(title)))).toEqual([true, true])
})

it('marks products below half of the alarm level in red, and shows amounts in the unit of each product', () => {
  const product = { name: 'Bar', stock_alarm: 10, quantity: null }
  const card = mount(CriticalStock, {
    props: {
      products: [
        { ...product, sum: 4 },
        { ...product, sum: 5, quantity: 250 },
        { ...product, sum: 7, quantity: 0.33 },
      ],
    },
  })
  const rows = card.findAll('.figure-row')
  expect(rows.map((row) => [row.find('.text-error').exists(), row.find('.text-body-medium').text()])).toEqual([
    [true, 'Minimum quantity: 10 / Warehouse: 4'],
    [false, 'Minimum quantity: 2500 / Warehouse: 1250'],
    [false, 'Minimum quantity: 3.3 / Warehouse: 2.31'],
  ])
})

it('shows the income from classes when their other figures fail to load, and the other way round', async () => {
  useRoot().myGym = { id: 1 } as Gym
  const failed = { failure: new Error('500'), load: vi.fn() }
  const sums = { total_price_sum: 9, total_price_paid_sum: 9, total_profit_sum: 7, total_profit_paid_sum: 7 }
  const group = { key: 'eva', name: 'Eva Nováková', event_attendees_count: 3, possible_attendees_count: 9, ...sums }
  const profits = { data: { events_by_trainers: [group] }, loading: false }
  const events = { data: { occupation_by_events: [], text_stats: { total_events: 41 } } }
  const shown = (props: object) => {
    const stubs = ['EventsOccupationBarChart', 'EventOccupationDoughnutChart']
    return mount(EventsTab, {
      props: props as { events: Statistics['events']; profits: Statistics['profits'] },
      global: { stubs },
    })
  }
  const onlyProfits = shown({ events: failed, profits })
  expect(onlyProfits.text()).toContain('Eva Nováková')
  await onlyProfits.get('.v-btn').trigger('click')
  expect(failed.load).toHaveBeenCalledOnce()
  expect(shown({ events, profits: failed }).text()).toContain('41')
})

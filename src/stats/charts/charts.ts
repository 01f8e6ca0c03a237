import type { Chart, LayoutPosition, ChartData, ChartDataset, ChartOptions } from 'chart.js'
import { getRandomColorFromString } from '@/core/colors'
import { formatDate, formatTime } from '@/core/formats'
import { weekday_names_chronological } from '@/core/options'
import { t, type TextKey } from '@/platform/texts'
import type { DoughnutOptions } from '@/shell/charts/centerText'
import { BLUE, fills, percentOf, RED, shortNames, sumOf } from '@/shell/charts/series'
import type { BasicStats, EmployeeStats, EventStats, VisitsStat } from '@/store/stats'

/**
 * The point of a chart that a tooltip describes. A chart keeps the options that it began with, so a tooltip has to take
 * its values from here, or they would be outdated.
 */
interface Tip {
  label: string
  dataIndex: number
  dataset: { label?: string; data: unknown[] }
}
const valueOf = ({ dataset, dataIndex }: Tip) => Number(dataset.data[dataIndex])
const shareOf = (tip: Tip) => percentOf(valueOf(tip), sumOf(tip.dataset.data as number[]))

const tooltip = (label: (tip: Tip) => string) => ({ tooltip: { callbacks: { label } } })
const fromZero = { y: { beginAtZero: true, ticks: { precision: 0 } } }

function doughnut(slices: { label: string; value: number; color: string }[]): ChartData<'doughnut'> {
  return {
    labels: slices.map(({ label }) => label),
    datasets: [
      {
        data: slices.map(({ value }) => value),
        backgroundColor: slices.map(({ color }) => color),
        borderColor: '#fff',
      },
    ],
  }
}

/**
 * Where the legend stands. It is a function, so that it is asked again whenever the size changes. The chart library
 * allows that, but its types don't.
 */
const legendPosition = (({ chart }: { chart: Chart }) =>
  chart.width > 480 ? 'right' : 'bottom') as unknown as LayoutPosition

/** The names of the slices stand below them, or beside them where there is room. */
const slices = (tip: (tip: Tip) => string): DoughnutOptions => ({
  ...fills,
  plugins: { legend: { position: legendPosition }, ...tooltip(tip) },
})

/** A thin ring with a text in it. */
const ring = (text: string, isDark: boolean, tip: (tip: Tip) => string): DoughnutOptions => ({
  ...slices(tip),
  cutout: '72%',
  elements: { center: { text, color: isDark ? 'white' : 'black', sidePadding: 35 } },
})

// ---- Visits in the period ----

/** The height of the bar for an hour or a day without visits, so that it can still be seen. */
const SLIVER = 0.2

export function visitsData(visits: VisitsStat[]): ChartData<'bar'> {
  const days = visits.map(({ created_at }) => formatDate(created_at))
  const bars = (label: TextKey, key: 'men' | 'women' | 'men_clients' | 'women_clients', backgroundColor: string) => ({
    label: t(label),
    data: visits.map((visit) => Math.max(visit[key], SLIVER)),
    backgroundColor,
  })
  return {
    labels: new Set(days).size > 1 ? days : visits.map(({ created_at }) => formatTime(created_at)),
    datasets: [
      bars('unregistered_clients_men', 'men', '#00BCD4'),
      bars('clients_men', 'men_clients', BLUE),
      bars('non_registered_clients_women', 'women', '#FF9800'),
      bars('clients_women', 'women_clients', RED),
      {
        type: 'line',
        label: t('everyone'),
        data: visits.map((visit) =>
          Math.max(sumOf([visit.men, visit.women, visit.men_clients, visit.women_clients]), SLIVER),
        ),
        backgroundColor: '#78909C',
        borderColor: '#78909C',
        borderWidth: 2,
        pointRadius: visits.length > 62 ? 0 : 3,
      } as object as ChartDataset<'bar'>, // the library's types know no line among bars
    ],
  }
}

export function visitsTip(tip: Tip) {
  const value = valueOf(tip)
  return `${tip.dataset.label}: ${value < 1 ? 0 : value}`
}

export const visitsOptions: ChartOptions<'bar'> = {
  ...fills,
  plugins: { legend: { align: 'start' }, ...tooltip(visitsTip) },
  interaction: { mode: 'index', intersect: false },
  scales: {
    x: { grid: { display: false }, ticks: { maxRotation: 0, autoSkipPadding: 24 } },
    // In a gym with few visits, a lower maximum would make the bars for 0 look like visits.
    y: { ...fromZero.y, suggestedMax: 50 * SLIVER },
  },
}

// ---- On which weekdays people come ----

export const weekdaysData = (bestDays: number[]): ChartData<'radar'> => ({
  labels: weekday_names_chronological.map((day) => t(`weekdays.${day}`)),
  datasets: [
    {
      label: t('total'),
      data: bestDays,
      fill: true,
      borderColor: '#E41A4C',
      backgroundColor: '#E41A4C22',
      pointBorderColor: '#E41A4C',
      pointBackgroundColor: '#FFF',
      pointRadius: 5,
    },
  ],
})

/** How much wider than high the chart is: the names of the days need room on both sides. */
export const WIDER = 1.4

/** In the dark theme, the grid has the chart's usual colour for lines. */
export const weekdaysOptions = (isDark: boolean): ChartOptions<'radar'> => ({
  aspectRatio: WIDER,
  plugins: {
    legend: { display: false },
    tooltip: {
      displayColors: false,
      callbacks: { title: () => '', label: (tip) => `${tip.label}: ${valueOf(tip)} (${shareOf(tip)}%)` },
    },
  },
  scales: {
    r: {
      beginAtZero: true,
      grid: isDark ? {} : { color: '#00000011' },
      angleLines: { display: false },
      ticks: { display: false },
    },
  },
})

// ---- Men and women ----

export type GenderCounts = Partial<BasicStats['stats_visits_gender_graph']>

export const gendersData = ({ men = 0, women = 0 }: GenderCounts) =>
  doughnut([
    { label: t('genders.men'), value: men, color: BLUE },
    { label: t('genders.women'), value: women, color: RED },
  ])

export const gendersOptions = ({ men = 0, women = 0 }: GenderCounts, isDark: boolean) =>
  ring(`${percentOf(men, sumOf([men, women]))}%`, isDark, (tip) => `${tip.label}: ${valueOf(tip)}`)

// ---- Memberships sold ----

export const templatesData = (sold: BasicStats['stats_tickets_template_total']): ChartData<'bar'> => ({
  labels: sold.map(({ name }) => name),
  datasets: [
    {
      label: t('sales'),
      data: sold.map(({ total }) => total),
      backgroundColor: sold.map(({ name }) => getRandomColorFromString(name)),
      maxBarThickness: 80,
    },
  ],
})

export const templatesOptions: ChartOptions<'bar'> = { ...fills, scales: { x: { ticks: shortNames() }, ...fromZero } }

export function typesData(counts: BasicStats['stats_tickets_type_graph']) {
  const all = sumOf(Object.values(counts))
  return doughnut(
    Object.entries(counts).map(([type, count]) => ({
      label: t(`ticket_types.${type}` as TextKey),
      value: percentOf(count, all),
      color: getRandomColorFromString(type),
    })),
  )
}

export const typesOptions: DoughnutOptions = slices((tip) => `${tip.label}: ${valueOf(tip)}%`)

// ---- How full the classes of each template are ----

export const occupationData = (templates: EventStats['occupation_by_templates']) =>
  doughnut(
    templates.map(({ title, occupancy_percent }) => ({
      label: title,
      value: occupancy_percent,
      color: getRandomColorFromString(title),
    })),
  )

export const occupationTip = (tip: Tip) => `${tip.label}: ${valueOf(tip)}% (${shareOf(tip)}%)`
export const occupationOptions: DoughnutOptions = slices(occupationTip)

// ---- One figure of the staff ----

export type EmployeeFigure = Exclude<keyof EmployeeStats, 'name'>

/** The highest figure comes first. The service may send numbers as texts. */
export const employeesData = (employees: EmployeeStats[], figure: EmployeeFigure) =>
  doughnut(
    employees
      .map(({ name, [figure]: value }) => ({
        label: name,
        value: Number(value),
        color: getRandomColorFromString(name),
      }))
      .sort((one, other) => other.value - one.value),
  )

export const employeesTip = (tip: Tip) => `${tip.label}: ${valueOf(tip)} (${shareOf(tip)}%)`

export const employeesOptions = (sum: string, isDark: boolean) => ring(sum, isDark, employeesTip)

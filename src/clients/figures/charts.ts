import type { ChartData, ChartOptions, TooltipItem } from 'chart.js'
import { getRandomColorFromString } from '@/core/colors'
import { formatDate, formatMoney } from '@/core/formats'
import { t } from '@/platform/texts'
import { BLUE, fills, GREEN, percentOf, RED, shortNames, sumOf } from '@/shell/charts/series'
import type { ClientStats, SoldItem } from '@/store/clients'

// ---- Visits, a point a day ----

export function visitsData(visits: ClientStats['visits']): ChartData<'line'> {
  const counts = visits.map(({ count }) => count)
  return {
    labels: visits.map(({ date }) => formatDate(date)),
    datasets: [
      {
        label: `${t('visits')} (${t('total')} ${sumOf(counts)})`,
        data: counts,
        borderColor: RED,
        backgroundColor: RED,
      },
    ],
  }
}

export const visitsOptions: ChartOptions<'line'> = {
  ...fills,
  scales: { y: { beginAtZero: true, ticks: { precision: 0 } } },
}

// ---- How often somebody came to the classes they had booked ----

const colorOfAttendance = (percent: number) => (percent < 40 ? RED : percent < 70 ? BLUE : GREEN)

export const attendanceData = (
  events: Pick<ClientStats['stats']['attendance_by_events'][number], 'title' | 'attendance_percent'>[],
): ChartData<'bar'> => ({
  labels: events.map(({ title }) => title),
  datasets: [
    {
      label: t('events'),
      data: events.map(({ attendance_percent }) => attendance_percent),
      backgroundColor: events.map(({ attendance_percent }) => colorOfAttendance(attendance_percent)),
      minBarLength: 10,
      maxBarThickness: 80,
    },
  ],
})

export const attendanceOptions: ChartOptions<'bar'> = {
  ...fills,
  scales: { x: { ticks: shortNames(14) }, y: { min: 0, max: 100 } },
  plugins: { legend: { align: 'start' }, tooltip: { callbacks: { label: ({ raw }) => `${raw}%` } } },
}

// ---- Absent against present ----

export const absenceData = ({
  absent,
  present,
}: ClientStats['stats']['attendance_absence']): ChartData<'doughnut'> => ({
  labels: [t('absent'), t('present')],
  datasets: [{ data: [absent, present], backgroundColor: [RED, GREEN], borderColor: 'white' }],
})

export const shareLabel = (value: number, sum: number) => (value ? `${((value / sum) * 100).toFixed(2)}%` : '')

export function absenceTip({ label, raw, dataset }: Pick<TooltipItem<'doughnut'>, 'label' | 'raw' | 'dataset'>) {
  return `${label}: ${raw} (${percentOf(Number(raw), sumOf(dataset.data))}%)`
}

export const absenceOptions: ChartOptions<'doughnut'> = {
  ...fills,
  plugins: { tooltip: { callbacks: { label: absenceTip } } },
}

// ---- What was sold ----

export function salesData(items: SoldItem[]): ChartData<'bar'> {
  /** The chart keeps the tooltips that it was first drawn with. So the sums that they show have to be in its data. */
  const sales = { sums: items.map(({ sum }) => sum) }
  const names = items.map(({ name }) => name ?? '-')
  return {
    labels: names,
    datasets: [
      {
        ...sales,
        label: t('sales'),
        data: items.map(({ count }) => count),
        backgroundColor: names.map(getRandomColorFromString),
        maxBarThickness: 80,
      },
    ],
  }
}

export function salesTip({ raw, dataset, dataIndex }: Pick<TooltipItem<'bar'>, 'raw' | 'dataset' | 'dataIndex'>) {
  const { sums } = dataset as unknown as { sums: number[] }
  return `${raw}x (${formatMoney(sums[dataIndex])})`
}

export const salesOptions: ChartOptions<'bar'> = {
  ...fills,
  scales: { x: { ticks: shortNames() }, y: { beginAtZero: true, ticks: { precision: 0 } } },
  plugins: { tooltip: { callbacks: { label: salesTip } } },
}

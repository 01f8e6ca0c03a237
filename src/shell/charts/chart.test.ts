import type { Chart, ChartData } from 'chart.js'
import { expect, it, vi } from 'vitest'
import { fontSize } from './centerText'
import { changeChart } from './chart'
import { shorten } from './series'

const data = (...datasets: [label: string | undefined, values: number[]][]): ChartData => ({
  labels: ['Mon', 'Tue'],
  datasets: datasets.map(([label, values]) => ({ label, data: values })),
})

it('moves a chart to the new values of the same datasets', () => {
  const chart = { data: data(['Visits', [1, 2]], [undefined, [3, 4]]), update: vi.fn() } as unknown as Chart
  const [visits] = chart.data.datasets
  expect(changeChart(chart, { ...data(['Visits', [5, 6]], [undefined, [7, 8]]), labels: ['Wed', 'Thu'] })).toBe(true)
  expect(chart.data).toEqual({ ...data(['Visits', [5, 6]], [undefined, [7, 8]]), labels: ['Wed', 'Thu'] })
  expect(chart.data.datasets[0], 'animates from what it was').toBe(visits)
  expect(chart.update).toHaveBeenCalledOnce()
})

it.each([
  ['one more', data(['Visits', [1]], ['Sales', [1]])],
  ['another name', data(['Sales', [1]])],
])('leaves other datasets to a new chart: %s', (_, next) => {
  const chart = { data: data(['Visits', [1]]), update: vi.fn() } as unknown as Chart
  expect(changeChart(chart, next)).toBe(false)
  expect(chart.data).toEqual(data(['Visits', [1]]))
})

it.each([
  { text: 'a number', width: 50, size: 32 },
  { text: 'one thin letter', width: 5, size: 100 },
])('fits $text into the hole of a doughnut', ({ width, size }) => {
  expect(fontSize(100, 20, width)).toBe(size)
})

it('cuts the end of a long name, but never its date', () => {
  const titles = ['Healthy back: strength 4.12.', 'Yoga 4.12.', 'Healthy back: strength', 'Yoga']
  expect(titles.map((title) => shorten(title, 14))).toEqual([
    'Healthy back… 4.12.',
    'Yoga 4.12.',
    'Healthy back…',
    'Yoga',
  ])
})

import {
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  DoughnutController,
  Filler,
  Legend,
  LinearScale,
  LineController,
  LineElement,
  PointElement,
  PolarAreaController,
  RadarController,
  RadialLinearScale,
  Tooltip,
  type ChartConfiguration,
  type ChartData,
} from 'chart.js'
import { shorten } from './series'

Chart.register(BarController, DoughnutController, LineController, PolarAreaController, RadarController)
Chart.register(ArcElement, BarElement, LineElement, PointElement)
Chart.register(CategoryScale, LinearScale, RadialLinearScale, Filler, Legend, Tooltip)

const { labels: legend } = Chart.overrides.doughnut.plugins.legend
const namesOf = legend.generateLabels
/** A name that is too long for the legend ends in dots there; the tooltip shows all of it. */
legend.generateLabels = (chart) => namesOf(chart).map((label) => ({ ...label, text: shorten(label.text, 26) }))

/** Draws a chart in the typeface and the colours that hold where its canvas stands. */
export function drawChart(canvas: HTMLCanvasElement, configuration: ChartConfiguration): Chart {
  const style = getComputedStyle(canvas)
  Chart.defaults.font = { ...Chart.defaults.font, family: style.fontFamily, size: 13 }
  Chart.defaults.color = style.getPropertyValue('--muted') || style.color
  Chart.defaults.borderColor = style.getPropertyValue('--line')
  Chart.defaults.elements.arc.borderColor = `rgb(${style.getPropertyValue('--v-theme-surface')})`
  Object.assign(Chart.defaults.plugins.legend.labels, {
    boxWidth: 12,
    boxHeight: 12,
    useBorderRadius: true,
    borderRadius: 3,
  })
  Chart.defaults.scales.radialLinear.ticks.showLabelBackdrop = false
  Chart.defaults.scales.radialLinear.pointLabels.font = { size: 13 }
  const { options, data, ...others } = configuration
  const chart = new Chart(canvas, { ...others, data: copyOf(data), options: { ...options, animation: false } })
  chart.options.animation = { duration: 300 } // only changes move: the first figures are there at once
  return chart
}

/** The library changes the data that it draws, so it gets a copy. */
const copyOf = ({ datasets, ...data }: ChartData): ChartData => ({
  ...data,
  datasets: datasets.map((dataset) => ({ ...dataset, data: [...dataset.data] })),
})

const labelsOf = ({ datasets }: ChartData) => JSON.stringify(datasets.map(({ label }) => label))

/**
 * Changes the values of a chart in place. If the new data have other datasets, it does nothing and gives false: then a
 * new chart is needed.
 */
export function changeChart(chart: Pick<Chart, 'data' | 'update'>, next: ChartData): boolean {
  if (labelsOf(next) !== labelsOf(chart.data)) return false
  const { datasets, ...others } = copyOf(next)
  Object.assign(chart.data, others)
  datasets.forEach((dataset, index) => Object.assign(chart.data.datasets[index]!, dataset))
  chart.update()
  return true
}

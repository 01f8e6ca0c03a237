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
} from 'chart.js'

Chart.register(BarController, DoughnutController, LineController, PolarAreaController, RadarController)
Chart.register(ArcElement, BarElement, LineElement, PointElement)
Chart.register(CategoryScale, LinearScale, RadialLinearScale, Filler, Legend, Tooltip)

/** Draws a chart in the typeface and the colours that hold where its canvas stands. */
export function drawChart(canvas: HTMLCanvasElement, configuration: ChartConfiguration): Chart {
  const style = getComputedStyle(canvas)
  Chart.defaults.font.family = style.fontFamily
  Chart.defaults.color = style.getPropertyValue('--muted') || style.color
  Chart.defaults.borderColor = style.getPropertyValue('--line')
  return new Chart(canvas, configuration)
}

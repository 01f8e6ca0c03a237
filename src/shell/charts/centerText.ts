import type { ChartOptions, DoughnutController, Plugin } from 'chart.js'

/** A text in the hole of a doughnut. */
interface CenterText {
  text?: string | number
  color?: string
  /** The family of the font. */
  fontStyle?: string
  /** Room left free on both sides together, in percent of the hole's diameter. */
  sidePadding?: number
}

export type DoughnutOptions = ChartOptions<'doughnut'> & { elements?: { center?: CenterText } }

/** Lets the text fill two thirds of the free width, but never get higher than the hole. */
export const fontSize = (diameter: number, sidePadding: number, widthAt30: number) =>
  Math.min(Math.floor((20 * diameter * (1 - sidePadding / 100)) / widthAt30), diameter)

/** Reads the text each time it draws, so that it always fits the values around it. */
export const centerText = (read: () => CenterText | undefined): Plugin => ({
  id: 'center-text',
  beforeDraw(chart) {
    const center = read()
    const text = String(center?.text ?? '')
    const { innerRadius = 0 } = (chart.getDatasetMeta(0).controller ?? {}) as Partial<DoughnutController>
    if (!text || innerRadius <= 0) return

    const { ctx, chartArea } = chart
    const style = getComputedStyle(chart.canvas)
    const family = center?.fontStyle || style.fontFamily
    ctx.save()
    ctx.font = `30px ${family}`
    const size = fontSize(innerRadius * 2, center?.sidePadding || 20, ctx.measureText(text).width)
    ctx.font = `${size}px ${family}`
    ctx.fillStyle = center?.color || style.color
    ctx.textAlign = 'center'
    ctx.textBaseline = 'middle'
    ctx.fillText(text, (chartArea.left + chartArea.right) / 2, (chartArea.top + chartArea.bottom) / 2)
    ctx.restore()
  },
})

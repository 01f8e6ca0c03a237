import type { BarProps, Element, Plugin } from 'chart.js'

const HEIGHT = 13
/** Room that a text needs around it within a bar. */
const MARGIN = 4

/** A bar's size; a segment of a doughnut has none. */
type Drawn = Element<Partial<BarProps>> & { getCenterPoint: () => { x: number; y: number } }

/**
 * Writes each value in white onto its bar, as far as it fits, or onto its segment. Give it to a chart as one of its
 * `plugins`; `format` also gets the sum of all values.
 */
export const valueLabels = (format: (value: number, sum: number) => string = String): Plugin => ({
  id: 'value-labels',
  afterDatasetsDraw(chart) {
    const { ctx } = chart
    const values = chart.data.datasets[0]!.data as number[]
    const sum = values.reduce((total, value) => total + value, 0)
    ctx.save()
    ctx.font = `600 ${HEIGHT}px ${getComputedStyle(chart.canvas).fontFamily}`
    ctx.fillStyle = 'white'
    ctx.textAlign = 'center'
    ctx.textBaseline = 'middle'
    const narrowest = ctx.measureText('1').width + MARGIN
    for (const [index, element] of (chart.getDatasetMeta(0).data as Drawn[]).entries()) {
      const { width = Infinity, height = Infinity } = element.getProps(['width', 'height'])
      if (width < narrowest) continue // no need to measure a thousand of them
      const text = format(values[index]!, sum)
      if (width < ctx.measureText(text).width + MARGIN || height < HEIGHT + MARGIN) continue
      const { x, y } = element.getCenterPoint()
      ctx.fillText(text, x, y)
    }
    ctx.restore()
  },
})

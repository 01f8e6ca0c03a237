import type { Scale } from 'chart.js'

/** What series mean on every chart. */
export const RED = '#E0013F'
export const BLUE = '#2196F3'
export const GREEN = '#4CAF50'

/** A chart as large as the element around it. */
export const fills = { responsive: true, maintainAspectRatio: false }

export const sumOf = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

/** A share in whole percent; of nothing it is 0. */
export const percentOf = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

/** A long name loses its end, but never the date behind it. */
export function shorten(title: string, letters: number) {
  const [, name = '', date = ''] = /^(.*?)( [\d./:-]+)?$/.exec(title) ?? []
  return (name.length > letters ? `${name.slice(0, letters - 2).trim()}…` : name) + date
}

/** Names under bars, of at least so many letters: more where the bars are few. */
export const shortNames = (letters = 22) => ({
  maxRotation: 60,
  sampleSize: 50, // measuring a thousand of them takes a while
  callback(this: Scale, value: number | string) {
    const room = this.chart.width / this.getLabels().length / 9
    return shorten(this.getLabelForValue(Number(value)), Math.max(letters, room))
  },
})

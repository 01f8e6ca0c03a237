import type { Scale } from 'chart.js'

/** The colours of series, the same on every chart. */
export const RED = '#E0013F'
export const BLUE = '#2196F3'
export const GREEN = '#4CAF50'

/** A chart as large as the element around it. */
export const fills = { responsive: true, maintainAspectRatio: false }

/** The service may send numbers as texts. */
export const sumOf = (numbers: number[]) => numbers.reduce((total, number) => total + Number(number), 0)

/** A share in whole percents; 0 if the whole is 0. */
export const percentOf = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

/** Cuts the end of a long name, but never the date behind it. */
export function shorten(title: string, letters: number) {
  const [, name = '', date = ''] = /^(.*?)( [\d./:-]+)?$/.exec(title) ?? []
  return (name.length > letters ? `${name.slice(0, letters - 2).trim()}…` : name) + date
}

/** For the names under bars: cuts them after `letters`, or later where there is more room for each bar. */
export const shortNames = (letters = 22) => ({
  maxRotation: 60,
  sampleSize: 50, // measuring a thousand of them takes a while
  callback(this: Scale, value: number | string) {
    const room = this.chart.width / this.getLabels().length / 9
    return shorten(this.getLabelForValue(Number(value)), Math.max(letters, room))
  },
})

/** In a chart, people can tell these colours apart at a glance. Either black or white text can be read on each. */
const palette = [
  ...['#8A435B', '#FE5C8E', '#FDA9B5', '#D63907', '#FD7933', '#8D671D', '#B59432'],
  ...['#D4C933', '#0A6B1D', '#25D367', '#4FAC8F', '#43D5DC', '#02629C', '#42A3FD'],
  ...['#4F6BEE', '#B7B5FC', '#8C39BC', '#D277F9', '#B274A4', '#C32E85'],
]

/** Always the same colour for the same text: for charts, chips and categories whose names are the gym's. */
export function getRandomColorFromString(text: string): string {
  let hash = 0
  for (const character of text) hash = (hash * 31 + character.codePointAt(0)!) >>> 0
  return palette[hash % palette.length]!
}

/** Red, green and blue of "#a1b2c3" or "#abc". */
function channelsOf(color: string): number[] {
  const digits = color.length === 4 ? color.slice(1).replace(/./g, '$&$&') : color.slice(1)
  return [0, 2, 4].map((start) => Number.parseInt(digits.slice(start, start + 2), 16))
}

/** Moves a colour towards white by a share between 0 and 1. */
export function lightenHexColor(color: string, factor: number): string {
  const lighter = channelsOf(color).map((channel) => channel + Math.round((255 - channel) * factor))
  return `#${lighter.map((channel) => Math.min(255, Math.max(0, channel)).toString(16).padStart(2, '0')).join('')}`
}

/** The class of the text that can be read on a background. */
export function textColorClassByBg(color: string): string {
  const [red = 0, green = 0, blue = 0] = color.startsWith('#') ? channelsOf(color) : []
  const isBright = (red * 299 + green * 587 + blue * 114) / 1000 >= 140
  return isBright ? 'text-primary-typography--dark' : 'text-primary-typography--light'
}

const orderColors: Record<string, string> = { created: 'blue', canceled: 'error' }
/** The state of an order of goods from the service. */
export const orderStatusToColor = (status: string) => orderColors[status] ?? 'success'

/** Distinct on light and dark surfaces. */
const palette = [
  '#E53935',
  '#D81B60',
  '#8E24AA',
  '#7E57C2',
  '#5C6BC0',
  '#1E88E5',
  '#039BE5',
  '#00ACC1',
  '#00897B',
].concat(['#43A047', '#7CB342', '#C0CA33', '#FDD835', '#FFB300', '#FB8C00', '#F4511E', '#8D6E63', '#78909C'])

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

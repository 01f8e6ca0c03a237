import { t, type TextKey } from '@/core/texts'

type Value = string | number | boolean | null | undefined

export interface Column<Row> {
  /** Names the column's slot; without one, the record's value of that name is shown. */
  key: string
  /** Its title: a text's key, or what gives the title in the language of the screen. */
  text: TextKey | (() => string)
  /** What is searched and sorted by, and shown unless `show` or a slot says otherwise. */
  value?: (row: Row) => Value
  show?: (row: Row) => string
  sortable?: boolean
  /** Columns have fixed widths, so that nothing moves with the rows. Those without one share what is left. */
  width?: string
  align?: 'end'
  /** On a phone the value explains itself, without its title. That of the first column does, unless this is false. */
  plain?: boolean
  class?: string
}

export interface Sort {
  key: string
  order: 'asc' | 'desc'
}

export const textFor = (text: TextKey | (() => string)) => (typeof text === 'function' ? text() : t(text))
export const titleOf = <Row>({ text }: Column<Row>) => textFor(text)

export const valueOf = <Row>({ key, value }: Column<Row>, row: Row) =>
  value ? value(row) : ((row as Record<string, Value>)[key] ?? null)

export function textOf<Row>(column: Column<Row>, row: Row) {
  if (column.show) return column.show(row)
  const value = valueOf(column, row)
  return value === null || value === undefined || value === '' ? '-' : String(value)
}

const isNumber = (value: unknown) => value !== '' && typeof value !== 'boolean' && !Number.isNaN(Number(value))

/** The rows by one column, numbers by their size, also those that arrive as text. What is missing comes last. */
export function sorted<Row>(rows: Row[], columns: Column<Row>[], [by]: Sort[], language: string) {
  const column = by && columns.find(({ key }) => key === by.key)
  if (!column) return rows
  const { compare } = new Intl.Collator(language, { numeric: true })
  const direction = by.order === 'desc' ? -1 : 1
  const keyed = rows.map((row) => [valueOf(column, row) ?? '', row] as const)
  keyed.sort(([one], [other]) => {
    if (one === '' || other === '') return Number(one === '') - Number(other === '')
    if (isNumber(one) && isNumber(other)) return (Number(one) - Number(other)) * direction
    return compare(String(one), String(other)) * direction
  })
  return keyed.map(([, row]) => row)
}

/**
 * How the values of a record stand below its name on a tablet: each where it stands in the record above, twice as wide
 * where its column is. Many take several lines.
 */
export function tracksOf<Row>([, ...columns]: Column<Row>[]) {
  if (columns.length > 5) return 'repeat(4, minmax(0, 1fr))'
  const isWide = ({ width }: Column<Row>) => !width || parseFloat(width) > (width.endsWith('px') ? 180 : 20)
  const isMixed = columns.filter(isWide).length < 3
  return columns.map((column) => `minmax(0, ${isMixed && isWide(column) ? 2 : 1}fr)`).join(' ')
}

/** A press on a column's title sorts up, the next one down, the third not at all. */
export function nextSort([by]: Sort[], key: string): Sort[] {
  if (by?.key !== key) return [{ key, order: 'asc' }]
  return by.order === 'asc' ? [{ key, order: 'desc' }] : []
}

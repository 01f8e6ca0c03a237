import { t, type TextKey } from '@/platform/texts'

type Value = string | number | boolean | null | undefined

/**
 * What a column holds decides how wide it gets. Amounts are never cut nor broken; all others take several lines where
 * there is little room. Only a text may break within a word, such as an e-mail address, so that it leaves room to others.
 */
export type Content = 'name' | 'amount' | 'date' | 'text' | 'value'

export interface Column<Row> {
  /** The name of the column's slot. Without a slot, the record's value of that name is shown. */
  key: string
  /** Its title: a text's key, or what gives the title in the language of the screen. */
  text: TextKey | (() => string)
  /** What is searched and sorted by, and shown unless `show` or a slot says otherwise. */
  value?: (row: Row) => Value
  /** Has to write a missing value, too: `formatMoney` alone would show 0, where other columns have "-". */
  show?: (row: Row) => string
  sortable?: boolean
  /** The first column holds names, the others short values, unless they say otherwise. */
  holds?: Content
  /** The least width in pixels, for cells with fields or pictures: the table can't measure how much they need. */
  width?: number
  /**
   * The value needs no title where each record is a block, as on phones. If that goes for all columns, none has a title
   * there. The first column never has one, unless this is false.
   */
  plain?: boolean
  class?: string
}

export interface Sort {
  key: string
  order: 'asc' | 'desc'
}

export const textFor = (text: TextKey | (() => string)) => (typeof text === 'function' ? text() : t(text))
export const titleOf = <Row>({ text }: Column<Row>) => textFor(text)

export const contentOf = <Row>({ holds }: Column<Row>, index: number): Content => holds ?? (index ? 'value' : 'name')

/** A record that lacks what the value comes from has none. All records are asked when one is searched for. */
export function valueOf<Row>({ key, value }: Column<Row>, row: Row) {
  try {
    return value ? value(row) : ((row as Record<string, Value>)[key] ?? null)
  } catch {
    return null
  }
}

export function textOf<Row>(column: Column<Row>, row: Row) {
  if (column.show) return column.show(row)
  const value = valueOf(column, row)
  return value === null || value === undefined || value === '' ? '-' : String(value)
}

const isNumber = (value: unknown) => value !== '' && typeof value !== 'boolean' && !Number.isNaN(Number(value))

/** Sorts the rows by one column. Numbers are sorted by size, also when they come as text. Missing values come last. */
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

/** The grid columns for the values of a record on a tablet. More than four values take several lines. */
export function tracksOf<Row>([, ...columns]: Column<Row>[]) {
  if (columns.length > 4) return 'repeat(4, minmax(0, 1fr))'
  const parts: Partial<Record<Content, number>> = { text: 4, name: 3 }
  return columns.map(({ holds = 'value' }) => `minmax(0, ${parts[holds] ?? 2}fr)`).join(' ') || 'none'
}

/** A press on a column's title sorts up, the next one down, the third not at all. */
export function nextSort([by]: Sort[], key: string): Sort[] {
  if (by?.key !== key) return [{ key, order: 'asc' }]
  return by.order === 'asc' ? [{ key, order: 'desc' }] : []
}

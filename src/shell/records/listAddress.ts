import type { LocationQuery } from 'vue-router'
import { isSame } from '@/core/utilities'
import type { Sort } from './columns'

export type Filter = string | number | boolean | null | (string | number)[]

const MOST_ROWS = 100

const numberOrText = (text: string) => (text === '' || Number.isNaN(Number(text)) ? text : Number(text))
const positive = (text: unknown) => Math.max(0, Math.trunc(Number(text)) || 0)

/** A list of values is written with commas. Commas within a value are encoded. */
const writeList = (values: (string | number)[]) =>
  values.map((value) => String(value).replace(/[%,]/g, encodeURIComponent)).join(',')
const readList = (text: string) =>
  text.split(',').map((value) => numberOrText(value.replaceAll('%2C', ',').replaceAll('%25', '%')))

/** A value of the address, as the kind of value that usually stands there. */
function valueOf(text: string, usual: Filter): Filter {
  if (Array.isArray(usual)) return text ? readList(text) : []
  if (typeof usual === 'string') return text
  if (typeof usual === 'boolean') return text === 'true'
  return text ? numberOrText(text) : null
}
const textOf = (value: Filter) => (Array.isArray(value) ? writeList(value) : String(value ?? ''))

/** "-name" sorts down. */
const sortOf = (text: string): Sort[] =>
  text ? [{ key: text.replace(/^-/, ''), order: text.startsWith('-') ? 'desc' : 'asc' }] : []
const textOfSort = ([by]: Sort[]) => (by ? `${by.order === 'desc' ? '-' : ''}${by.key}` : '')

/**
 * Writes the state of a list into the address and reads it. Only what differs from the usual is written. `widest` is
 * the search and the filters when nothing is chosen; `period` names the two filters that are its first and last day.
 * A period that the account may not choose is read as the usual one.
 */
export function addressOfList<Narrowing extends Record<string, Filter>>(
  widest: () => Narrowing,
  usualSort: Sort[],
  usualCount: () => number,
  period: string[] = [],
  mayChoose: (from: Filter, to: Filter) => boolean = () => true,
) {
  type List = Narrowing & { sort: Sort[]; page: number; count: number }
  const mapped = <Value>(change: (key: string, usual: Filter) => Value) =>
    Object.fromEntries(Object.entries(widest()).map(([key, usual]) => [key, change(key, usual)]))
  /** Both ends of a period are written, even if one is as usual: next month the usual day is another one. */
  const isUsual = (list: List, key: string) =>
    (period.includes(key) ? period : [key]).every((name) => isSame(list[name], widest()[name]))

  const valueIn = (query: LocationQuery, key: string, usual: Filter) =>
    key in query ? valueOf(String(query[key] ?? ''), usual) : usual
  const isOpenTo = (query: LocationQuery) => {
    const [from, to] = period.map((key) => valueIn(query, key, widest()[key]!))
    return mayChoose(from!, to!)
  }

  return {
    read: (query: LocationQuery) =>
      ({
        ...mapped((key, usual) => (period.includes(key) && !isOpenTo(query) ? usual : valueIn(query, key, usual))),
        sort: 'sort' in query ? sortOf(String(query.sort ?? '')) : usualSort,
        page: positive(query.page) || 1,
        count: Math.min(positive(query.rows), MOST_ROWS) || usualCount(),
      }) as List,

    /** Leaves the number of rows out for the first page, which begins with the same row in any case. */
    write: (list: List): Record<string, string | undefined> => ({
      ...mapped((key) => (isUsual(list, key) ? undefined : textOf(list[key] ?? null))),
      sort: isSame(list.sort, usualSort) ? undefined : textOfSort(list.sort),
      page: list.page > 1 ? String(list.page) : undefined,
      rows: list.page > 1 ? String(list.count) : undefined,
    }),
  }
}

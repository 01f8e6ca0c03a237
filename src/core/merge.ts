import { isSame } from './utilities'

type Row = Record<string, unknown>
const isRow = (value: unknown): value is Row => Object.prototype.toString.call(value) === '[object Object]'

/**
 * A name by which an entry is found again in another version of its list: its value, its id, or the ids it connects.
 */
function nameOf(entry: unknown) {
  if (!isRow(entry)) return JSON.stringify(entry)
  const keys = 'id' in entry ? ['id'] : Object.keys(entry).filter((key) => key.endsWith('_id'))
  const ids = keys.filter((key) => entry[key]).map((key) => `${key} ${entry[key]}`)
  return ids.join() || undefined
}

/** Rows without a name are found by their place in `base`: that of an equal row, else the same place as now. */
function placesIn(base: unknown[], rows: unknown[]) {
  const free = new Set(base.keys())
  const take = (place = -1) => (free.delete(place) ? place : undefined)
  const equal = rows.map((row) => take([...free].find((place) => isSame(base[place], row))))
  return equal.map((place, index) => place ?? take(index))
}

function byName(rows: unknown[], base: unknown[]) {
  const known = base.map(nameOf)
  // A name that is new may belong to a row of `base` that had no id yet.
  const isNamed = (name?: string) => known.includes(name) || !known.includes(undefined)
  const names = rows.map(nameOf).map((name) => (isNamed(name) ? name : undefined))
  const places = names.includes(undefined) ? placesIn(base, rows) : []
  const named = new Map<string, unknown>()
  rows.forEach((row, index) => {
    let name = names[index] ?? `place ${places[index] ?? JSON.stringify(row)}`
    while (named.has(name)) name += ' again'
    named.set(name, row)
  })
  return named
}

/**
 * Puts together what two people have made of the same `base`: `mine` where I have changed something, `theirs` for the
 * rest. It does so for each field of a record and each entry of a list, however deep they are.
 */
export function merge<Value>(base: Value | undefined, mine: Value, theirs: Value): Value
export function merge(base: unknown, mine: unknown, theirs: unknown): unknown {
  if (isSame(mine, theirs)) return mine
  if (isSame(mine, base)) return theirs
  if (isSame(theirs, base)) return mine
  if (Array.isArray(mine) && Array.isArray(theirs)) {
    const known = Array.isArray(base) ? base : []
    const [before, own, now] = [byName(known, known), byName(mine, known), byName(theirs, known)]
    return [...new Set([...own.keys(), ...now.keys()])]
      .map((name) => merge(before.get(name), own.get(name), now.get(name)))
      .filter((entry) => entry !== undefined)
  }
  const gotId = isRow(base) && isRow(mine) && !base.id && !mine.id
  if (isRow(mine) && isRow(theirs) && (gotId || mine.id === theirs.id)) {
    const known = isRow(base) ? base : {}
    const keys = Object.keys({ ...theirs, ...mine })
    return Object.fromEntries(keys.map((key) => [key, merge(known[key], mine[key], theirs[key])]))
  }
  return mine
}

const linesOf = (text: string) => (text ? text.split('\n') : [])

/** A note that several people write: it keeps the lines of each, one's own after the same line as before. */
export function mergeNote(base: string, mine: string, theirs: string) {
  if (theirs === base) return mine
  if (mine === base) return theirs
  const [before, own, now] = [linesOf(base), linesOf(mine), linesOf(theirs)]
  const both = now.filter((line) => !line || own.includes(line) || !before.includes(line))
  own.forEach((line, index) => {
    const times = (lines: string[]) => lines.filter((other) => other === line).length // "Called, no answer"
    if (!line || times(own.slice(0, index + 1)) <= Math.max(times(before), times(now))) return
    const above = own.slice(0, index).findLast((other) => other && both.includes(other))
    const gap = above && !own[index - 1] ? [''] : []
    both.splice(above ? both.lastIndexOf(above) + 1 : 0, 0, ...gap, line)
  })
  return both.join('\n')
}

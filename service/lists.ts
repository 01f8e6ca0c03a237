import { done, refuse, takes, type Call, type Routes } from './calls'
import type { Gym } from './gyms'
import { newId } from './time'

interface Row {
  id: number
}

interface PlainList<Item extends Row> {
  /** The path of the list; a record's is the same with "/:id". */
  path: string
  /** The answer's key that holds the rows. */
  key: string
  rows: (gym: Gym, params: Call['params']) => Item[]
  /** The body's keys as in `takes`. */
  keys: string
  /** Makes the record from the body of a request, where the two differ. */
  read?: (body: Record<string, unknown>, gym: Gym) => object
}

export function find<Item extends Row>(rows: Item[], id: string | number): Item {
  return rows.find((row) => row.id === Number(id)) ?? refuse({ id: ['This record no longer exists.'] }, 404)
}

export function remove<Item extends Row>(rows: Item[], id: string | number) {
  rows.splice(rows.indexOf(find(rows, id)), 1)
}

/** The entry of a record in a list from which people choose. */
export const named = ({ id, name }: { id: number; name: string }) => ({ id, name })

export const newestFirst = (a: { created_at: string }, b: { created_at: string }) =>
  a.created_at < b.created_at ? 1 : a.created_at > b.created_at ? -1 : 0

/** The calls of a list that is only read, added to, changed and deleted from. */
export function plainList<Item extends Row>({ path, key, rows, keys, read = (body) => body }: PlainList<Item>): Routes {
  return {
    [`GET ${path}`]: ({ gym, params }: Call) => ({ [key]: rows(gym, params) }),
    [`POST ${path}`]: takes(keys, ({ gym, params, body }) => {
      rows(gym, params).push({ id: newId(), ...read(body, gym) } as Item)
      return done('Created')
    }),
    [`PUT ${path}/:id`]: takes(keys, ({ gym, params, body }) => {
      Object.assign(find(rows(gym, params), params.id!), read(body, gym))
      return done()
    }),
    [`DELETE ${path}/:id`]: ({ gym, params }: Call) => {
      remove(rows(gym, params), params.id!)
      return done('Deleted')
    },
  }
}

/** One page of rows as the service answers it: `data` and the number of all rows. */
export function page<Item>(rows: Item[], number: unknown, size: unknown = 10): { data: Item[]; total: number } {
  const count = Number(size) || 10
  const start = (Math.max(1, Number(number) || 1) - 1) * count
  return { data: rows.slice(start, start + count), total: rows.length }
}

/** A header can't hold accents. */
const withoutAccents = (name: string) => name.normalize('NFD').replace(/[^ -~]|"/g, '')

/** A small real file to download. */
export const file = (name: string, content: string | Uint8Array<ArrayBuffer>, type = 'text/csv; charset=utf-8') =>
  new Response(content, {
    headers: { 'Content-Type': type, 'Content-Disposition': `attachment; filename="${withoutAccents(name)}"` },
  })

/** A picture or document that staff have uploaded, if there is one. */
export const uploaded = (content?: File | null) =>
  content ? new Response(content, { headers: { 'Content-Type': content.type } }) : new Response(null, { status: 404 })

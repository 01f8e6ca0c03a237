import type { OccupiedLocker } from '../gyms'
import { perGym } from '../state'
import { at, minutesAgo, newId, now } from '../time'

/** A card that belongs to the gym, not to a client. */
export interface SpecialCard {
  id: number
  name: string
  uuid: string
  action: 'pip:man' | 'pip:woman' | 'lock_point:master' | 'lock_point:entry'
  /** A locker group's id, or what an entry asks for. */
  options: number | string | null
  mandatory_products: number[]
}

/** Somebody came in (1) or went out (0) with a card of the gym. */
export interface Entry {
  id: number
  card_id: number
  inout: 0 | 1
  method: 'products' | 'multisport' | 'manual' | 'lock_point'
  data: { multisport_identifier?: string; order_ids?: number[] } | null
  receipt_id: number | null
  locker: OccupiedLocker | null
  linked: Entry | null
  created_at: string
}

export const createEntry = (card_id: number, fields: Partial<Entry> = {}): Entry => ({
  id: newId(),
  card_id,
  inout: 1,
  method: 'products',
  data: null,
  receipt_id: null,
  locker: null,
  linked: null,
  created_at: now(),
  ...fields,
})

export const specialCards = perGym(({ id }): SpecialCard[] => {
  const card = (number: number, name: string, action: SpecialCard['action'], options: SpecialCard['options']) => ({
    id: number,
    uuid: `04f1a0e${number}`,
    name,
    action,
    options,
    mandatory_products: String(options).startsWith('products') ? [9, 10, 12] : [],
  })
  return [
    card(1, 'One-time entry 1', 'lock_point:entry', 'products_or_multisport'),
    card(2, 'One-time entry 2', 'lock_point:entry', 'products_only'),
    card(3, 'Benefit card entry', 'lock_point:entry', 'multisport_only'),
    card(4, 'Cleaning company', 'lock_point:entry', 'open'),
    card(5, 'Guest locker men', 'pip:man', id * 10),
    card(6, 'Guest locker women', 'pip:woman', id * 10),
    card(7, 'Master card of the facility manager', 'lock_point:master', null),
  ]
})

/** The newest first. */
export const specialEntries = perGym(() => {
  const entries: Entry[] = []
  const visit = (card: number, from: string, to: string | null, fields: Partial<Entry>) => {
    const way = createEntry(card, { created_at: from, ...fields })
    entries.unshift(way)
    if (!to) return
    way.linked = createEntry(card, { inout: 0, method: 'lock_point', created_at: to, linked: way })
    entries.unshift(way.linked)
  }
  for (const back of [-3, -2, -1]) {
    visit(1, at(back, '09:10'), at(back, '10:25'), { data: { order_ids: [9001 - back, 9011 - back] } })
    visit(2, at(back, '16:40'), at(back, '18:02'), { data: { order_ids: [9021 - back] } })
    visit(3, at(back, '17:05'), at(back, '18:30'), {
      method: 'multisport',
      data: { multisport_identifier: `8410${7000 - back}` },
    })
  }
  visit(4, minutesAgo(35), null, { method: 'lock_point' })
  return entries
})

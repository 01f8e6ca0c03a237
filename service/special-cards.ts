import { createEntry, specialCards, specialEntries, type Entry, type SpecialCard } from './demo/special-cards'
import type { Gym } from './gyms'

export const entriesOf = (gym: Gym, card: SpecialCard) =>
  specialEntries(gym).filter(({ card_id }) => card_id === card.id)

/** The entry of somebody who is inside with the card. */
export function currentEntry(gym: Gym, card: SpecialCard): Entry | undefined {
  const latest = entriesOf(gym, card)[0]
  return latest?.inout === 1 ? latest : undefined
}

export const accountOfEntry = (gym: Gym, { receipt_id }: Entry) => gym.receipts.find(({ id }) => id === receipt_id)

export function letIn(gym: Gym, card: SpecialCard, fields: Partial<Entry>): Entry {
  const entry = createEntry(card.id, fields)
  specialEntries(gym).unshift(entry)
  return entry
}

export function letOut(gym: Gym, entry: Entry, method: Entry['method']): Entry {
  entry.linked = createEntry(entry.card_id, { inout: 0, method, linked: entry })
  specialEntries(gym).unshift(entry.linked)
  return entry.linked
}

/** Who is in the gym with its own cards. */
export const inGymByCard = (gym: Gym) =>
  specialCards(gym).flatMap((card) => {
    const entry = currentEntry(gym, card)
    return entry ? [{ created_at: entry.created_at, special_card: { name: card.name } }] : []
  })

/** The lockers of those who are in the gym with its own cards. */
export const lockersByCard = (gym: Gym) => specialCards(gym).map((card) => currentEntry(gym, card)?.locker)

import { roundTwoDecimals } from '@/core/formats'
import type { ReservationSlot } from '@/store/reservables'

/** Whether somebody can have a slot or place: "chosen" for the booking that is being made, "past" when it is over. */
export type SlotState = 'past' | 'taken' | 'chosen' | 'free'

/** A copy of a day's slots with nothing chosen, so that choosing doesn't change what was loaded. */
export const fresh = (slots: ReservationSlot[]): ReservationSlot[] =>
  slots.map((slot) => ({ ...slot, selected: false, selected_count: 0, selected_indexes: [] }))

export const timeOf = ({ time_from, time_to }: Pick<ReservationSlot, 'time_from' | 'time_to'>) =>
  `${time_from} - ${time_to}`

/**
 * How many slots at the beginning of a running day are over at a time ("HH:mm"). A day that has gone by is shown whole.
 */
export const countOver = (slots: ReservationSlot[], time: string) =>
  slots.some(({ past }) => !past) ? slots.findIndex(({ past, time_to }) => !past || time_to > time) : 0

/** The taken places, counted from 1. Bookings without a chosen place get the first places that nobody has chosen. */
export function takenPlaces({ reserved_count, reserved_indexes }: ReservationSlot, capacity: number) {
  const chosen = new Set(reserved_indexes)
  const others = placesOf(capacity).filter((place) => !chosen.has(place))
  const withoutPlace = Math.max(0, reserved_count - reserved_indexes.length)
  return new Set([...chosen, ...others.slice(0, withoutPlace)])
}

export const placesOf = (capacity: number) => Array.from({ length: capacity }, (_, index) => index + 1)

export function slotState({ past, reserved, selected }: ReservationSlot): SlotState {
  if (past) return 'past'
  if (reserved) return 'taken'
  return selected ? 'chosen' : 'free'
}

export function placeState(slot: ReservationSlot, place: number, taken: Set<number>): SlotState {
  if (slot.past) return 'past'
  if (taken.has(place)) return 'taken'
  return slot.selected_indexes.includes(place) ? 'chosen' : 'free'
}

/** Chooses a whole slot or one of its places, or undoes that. What is over or taken stays as it is. */
export function toggle(slot: ReservationSlot, capacity: number, place?: number) {
  if (slot.past || slot.reserved) return
  if (place === undefined) {
    slot.selected = !slot.selected
    return
  }
  if (takenPlaces(slot, capacity).has(place)) return
  const others = slot.selected_indexes.filter((other) => other !== place)
  slot.selected_indexes = others.length < slot.selected_indexes.length ? others : [...others, place]
  slot.selected_count = slot.selected_indexes.length
}

/**
 * After a day was loaded again, chooses the slots that were chosen before, if they are still free. Where the bookable
 * hours overlap, the list has a slot twice, and only one of the two was chosen.
 */
export function chooseAgain(slots: ReservationSlot[], former: ReservationSlot[], capacity: number) {
  const rest = [...former]
  for (const slot of slots) {
    const index = rest.findIndex(({ time_from }) => time_from === slot.time_from)
    const { selected, selected_indexes } = index < 0 ? slot : rest.splice(index, 1)[0]!
    if (selected) toggle(slot, capacity)
    for (const place of selected_indexes) toggle(slot, capacity, place)
  }
  return slots
}

/** The slots after a booking: the booked ones are no longer chosen, but those that were chosen meanwhile are. */
export const release = (slots: ReservationSlot[], booked: ReservationSlot[]) =>
  slots.map((slot) => (booked.some(({ time_from }) => time_from === slot.time_from) ? fresh([slot])[0]! : slot))

/** What is sent: each chosen slot once, and once more for each of its chosen places. */
export const chosenOf = (slots: ReservationSlot[]) =>
  slots.flatMap((slot) =>
    Array.from({ length: Number(slot.selected) + slot.selected_count }, () => ({
      ...slot,
      selected_indexes: [...slot.selected_indexes],
    })),
  )

/** The chosen slots at the current prices. Where the bookable hours overlap, the list has a slot twice. */
export const repriced = (chosen: ReservationSlot[], current: ReservationSlot[]) =>
  chosen.map((slot) => {
    const same = current.filter(({ time_from }) => time_from === slot.time_from)
    return same.some(({ price }) => Number(price) === Number(slot.price)) ? slot : { ...slot, ...same[0] }
  })

/**
 * Everybody who comes along pays the same. It is rounded to cents, or a credit of 3.30 wouldn't pay for 3 times 1.10.
 */
export const totalOf = (chosen: Pick<ReservationSlot, 'price'>[], extraAttendees: number) =>
  roundTwoDecimals(chosen.reduce((sum, { price }) => sum + (Number(price) || 0), 0) * (extraAttendees + 1))

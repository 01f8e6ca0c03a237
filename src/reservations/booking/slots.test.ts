import { expect, it } from 'vitest'
import type { ReservationSlot } from '@/store/reservables'
import { chosenOf, countOver, fresh, placeState, repriced, slotState, takenPlaces, toggle, totalOf } from './slots'

const slot = (fields: Partial<ReservationSlot> = {}): ReservationSlot => ({
  ...{ time_from: '18:00', time_to: '19:00', price: 10, past: false, reserved: false },
  ...{ reserved_count: 0, reserved_indexes: [], reserved_by: [] },
  ...{ selected: false, selected_count: 0, selected_indexes: [] },
  ...fields,
})

it.each([
  ['nobody has booked', 0, [], []],
  ['places were chosen', 2, [2, 4], [2, 4]],
  ['no place was chosen', 2, [], [1, 2]],
  ['some chose their place', 3, [4], [1, 2, 4]],
  ['the first place was chosen', 3, [1], [1, 2, 3]],
  ['more came than there are places', 9, [3], [1, 2, 3, 4]],
])('counts the places that are gone when %s', (_, reserved_count, reserved_indexes, taken) => {
  expect([...takenPlaces(slot({ reserved_count, reserved_indexes }), 4)].toSorted()).toEqual(taken)
})

it.each([
  ['free', {}, 'free', 'free', true],
  ['partly booked', { reserved_count: 1, reserved_indexes: [1] }, 'free', 'free', true],
  ['over', { past: true }, 'past', 'past', false],
  ['taken at this place', { reserved_count: 1, reserved_indexes: [3] }, 'free', 'taken', false],
  ['closed with places left', { reserved: true }, 'taken', 'free', false],
])('shows a slot that is %s, and its place 3', (_, fields, whole, place, canChoose) => {
  const shown = slot(fields)
  expect([slotState(shown), placeState(shown, 3, takenPlaces(shown, 4))]).toEqual([whole, place])
  toggle(shown, 4, 3)
  expect([shown.selected_indexes, shown.selected_count]).toEqual(canChoose ? [[3], 1] : [[], 0])
})

it.each([
  ['the morning of a running day, not who is on court now', [true, true, true, false], 2],
  ['nothing of a day that is yet to come', [false, false, false, false], 0],
  ['nothing of a day that has gone by', [true, true, true, true], 0],
])('folds %s', (_, past, count) => {
  const slots = past.map((isPast, index) => slot({ past: isPast, time_to: `${11 + index}:00` }))
  expect(countOver(slots, '12:30')).toBe(count)
})

it.each([
  ['costs as much as before', [{ price: '10.00' }], 10],
  ['costs more by now', [{ price: 12 }], 12],
  ['stands there twice, since hours overlap', [{ price: 12 }, { price: 10 }], 10],
  ['is gone, which the service tells', [{ time_from: '20:00', price: 12 }], 10],
])('takes the price of now for a slot that %s', (_, current, price) => {
  expect(totalOf(repriced([slot()], current.map(slot)), 0)).toBe(price)
})

it('sends a slot once, or once for each place, and adds up what everybody pays', () => {
  const slots = fresh([slot({ price: '10.50', selected: true }), slot(), slot({ price: 8 })])
  expect(chosenOf(slots)).toEqual([])
  toggle(slots[0]!, 4)
  for (const place of [2, 4, 3, 4]) toggle(slots[2]!, 4, place)

  const chosen = chosenOf(slots)
  expect(chosen.map(({ price, selected_indexes }) => [price, selected_indexes])).toEqual([
    ['10.50', []],
    [8, [2, 3]],
    [8, [2, 3]],
  ])
  expect([totalOf(chosen, 0), totalOf(chosen, 2)]).toEqual([26.5, 79.5])
  expect(totalOf([{ price: 1.1 }], 2)).toBe(3.3)
})

/*
 * Checks the list of a day's bookings: which of them let a single time be removed, and how a
 * cancellation runs. A click only opens a dialog, the request follows once it is confirmed, and
 * the outcome reaches the rest of the application through the bus and the `changed` event.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import type { Reservation } from '@/store/reservables'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DayReservations from './DayReservations.vue'

/**
 * Each hour becomes a half-hour time with an id counted from 10, so '18' and '19' give the ids 10
 * and 11. The path `times/10/cancel` below relies on this.
 */
const timesOf = (...hours: string[]) =>
  hours.map((hour, index) => ({
    id: 10 + index,
    time_from: `2026-12-23 ${hour}:00:00`,
    time_to: `2026-12-23 ${hour}:30:00`,
    extra_attendees: 0,
  }))
const booked: Reservation = {
  id: 7,
  paid: 0,
  total_price: 24,
  attendee: { name: 'Oto', email: null },
  times: timesOf('18', '19'),
  passcodes: [],
  stripe_payment_id: null,
}

/**
 * The list is attached to the document because the dialog is looked up there and not inside the
 * mounted list.
 */
function show(fields: Partial<Reservation> = {}, onChanged = () => {}) {
  useRoot().gymSettings = { time_format: '12h' } as never
  return mount(DayReservations, {
    props: { reservations: [{ ...booked, ...fields }], cancelled: [], currency: '€', onChanged },
    global: { stubs: { RouterLink: true } },
    attachTo: document.body,
  })
}

// A single time can be removed only if another one remains and the booking wasn't paid online.
// Otherwise the buttons are missing altogether, hence 0 and not 1 for a booking with one time.
it.each<[name: string, fields: Partial<Reservation>, removable: number]>([
  ['two times', {}, 2],
  ['one time', { times: timesOf('18') }, 0],
  ['two times paid online', { stripe_payment_id: 'ch_1' }, 0],
])('lets single times be removed: %s', (_, fields, removable) => {
  const list = show(fields)
  expect(list.findAll('[aria-label="Remove time"]')).toHaveLength(removable)
  expect(list.text()).toContain('Oto (24.00\u00a0€)')
  expect(list.text()).toContain('18:00 - 18:30')
})

const refusal = { reservation: ['It has begun.'] }
// The events are a flat record in the order they happen. After a success the notice comes before
// `changed`; after a refusal `changed` comes first, so the list is renewed even though nothing was
// cancelled.
it.each<[name: string, button: string, path: string, answer: Reply, events: unknown[]]>([
  [
    'a booking',
    'Sign out',
    '7/cancel',
    { data: { messages: [['Cancelled.']] } },
    ['notifyActionSuccess', [['Cancelled.']], 'changed'],
  ],
  ['one time', 'Remove time', 'times/10/cancel', {}, ['notifyActionSuccess', undefined, 'changed']],
  [
    'nothing',
    'Sign out',
    '7/cancel',
    { status: 422, data: { errors: refusal } },
    ['changed', 'notifyActionError', refusal],
  ],
])('cancels %s once somebody has confirmed it', async (_, button, path, answer, events) => {
  const sent = fakeService({ [`DELETE api/v2/manager/reservables/reservations/${path}`]: answer })
  const told: unknown[] = []
  // Name and payload are pushed one after the other, so a notice without messages leaves an
  // `undefined` in the record.
  bus.on('*', (event, payload) => told.push(event, payload))
  const list = show({}, () => told.push('changed'))
  await list.get(`[aria-label="${button}"]`).trigger('click')
  await flushPromises()
  expect(sent).toEqual([])
  expect(document.querySelector('.v-dialog .v-card')!.textContent).toContain(`${button}: Oto, 18:00 - 18:30`)

  const confirm = new DOMWrapper(document.body).findAll('.v-dialog button').find((one) => one.text() === 'Confirm')!
  await confirm.trigger('click')
  await flushPromises()
  expect(sent).toHaveLength(1)
  expect(told).toEqual(events)
  // The dialog has to be closed after a refusal, too.
  expect(list.findAllComponents({ name: 'ApproveDialog' }).some((dialog) => dialog.props('modelValue'))).toBe(false)
})

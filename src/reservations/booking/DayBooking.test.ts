import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { BookingClient } from '@/store/client-tickets'
import type { Reservable, ReservationSlot } from '@/store/reservables'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DayBooking from './DayBooking.vue'

const CALL = 'POST api/v2/manager/reservables/2/reservations/reserve'
const WEDNESDAY = '2099-12-23'
const DAY = `GET api/v2/manager/reservables/2/reservations/${WEDNESDAY}`
const slot = (hour: number, fields: object = {}) =>
  ({
    ...{ time_from: `${hour}:00`, time_to: `${hour + 1}:00`, price: '12.00', past: false, reserved: false },
    ...{ reserved_count: 0, reserved_indexes: [], reserved_by: [], ...fields },
  }) as unknown as ReservationSlot
const taken = { reserved: true, reserved_count: 1, reserved_by: [{ name: 'Oto Weiss', index: null }] }
const eva = {
  ...{ id: 5, user: { name: 'Eva Malá', email: 'eva@mail.example' } },
  ...{ tickets: [{ id: 50, name: 'Credit', type: 'credit', credit: '20', base_ticket_id: 9 }], shared_tickets: [] },
} as unknown as BookingClient

const page = new DOMWrapper(document.body)
const button = (name: string) => page.findAll('button').find((one) => one.text().startsWith(name))!
const press = async (name: string) => {
  await button(name).trigger('click')
  await flushPromises()
}
const field = (label: string) =>
  page
    .findAll('.v-input')
    .find((one) => one.text().startsWith(label))!
    .get<HTMLInputElement>('input:not([type=hidden])')

async function open(reply: Reply | (() => Promise<Reply>) = {}, current: ReservationSlot[] = []) {
  const sent = fakeService({ [CALL]: reply, [DAY]: () => ({ data: { reservations: current } }) })
  /** The bookings that were asked for. */
  const booked = () => sent.filter(({ call }) => call === CALL).map(({ body }) => body)
  const booking = mount(DayBooking, {
    props: {
      reservable: { id: 2, capacity: 1, allowed_tickets: [], currency: 'CZK' } as unknown as Reservable,
      slots: [slot(17), slot(18), slot(19, taken)],
      clients: [eva],
      date: WEDNESDAY,
      choosing: false,
      'onUpdate:choosing': (choosing: boolean) => booking.setProps({ choosing }),
    },
    attachTo: document.body,
  })
  await flushPromises()
  const submit = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
  }
  return { booked, booking, submit }
}

async function findEva() {
  await field('Client').trigger('focus')
  await field('Client').setValue('mala')
  await flushPromises()
  await field('Client').trigger('keydown', { key: 'Enter' })
  await flushPromises()
}

it('books the chosen slots for a client, who is found by typing and pays with the own credit', async () => {
  const { booked, booking, submit } = await open()
  await findEva()
  await submit()
  expect(booked()).toEqual([])

  for (const time of ['17:00', '18:00', '19:00']) await press(time)
  expect(booking.props('choosing')).toBe(true)
  expect(page.text()).toContain('Total: 24.00\u00a0Kč')
  expect(page.text()).toContain('There is not enough credit')

  await submit()
  expect(booked()[0]).toMatchObject({
    ...{ client_type: 'client', client_id: 5, name: null, email: 'eva@mail.example', ticket: 50 },
    ...{ reservation_date: WEDNESDAY, generate_in_advance_days: null, generate_in_advance_weeks: null },
    reservations: [{ time_from: '17:00' }, { time_from: '18:00' }],
  })
  expect(booking.emitted('changed')).toHaveLength(1)
  expect(booking.props('choosing')).toBe(false)
  expect([field('Client').element.value, page.text()]).toEqual(['Eva Malá', expect.stringContaining('Choose times')])
})

it('says why a member without credit is not found', async () => {
  await open()
  await field('Client').trigger('focus')
  await field('Client').setValue('Weiss')
  await flushPromises()
  expect(page.text()).toContain('Only clients with credit left are listed here.')
})

it('keeps the visitor and the slots that are still free when the service refuses a booking', async () => {
  const { booked, booking, submit } = await open({ status: 422, data: { errors: { reservations: ['Taken.'] } } })
  await findEva()
  await press('Unregistered clients')
  await press('18:00')
  await submit()
  expect(booked()).toEqual([])

  await field('Name').setValue('Ann')
  await field('Generate in advance').setValue(true)
  await submit()
  expect(booked()[0]).toMatchObject({
    ...{ client_type: 'attendee', client_id: null, name: 'Ann', email: '', ticket: null },
    ...{ generate_in_advance_days: [3], generate_in_advance_weeks: 2 },
  })
  expect(booking.emitted('changed')).toHaveLength(1)
  await booking.setProps({ slots: [slot(17, taken), slot(18), slot(19, taken)] })
  expect([field('Name').element.value, button('18:00').attributes('aria-pressed')]).toEqual(['Ann', 'true'])
})

it('books nothing at a price that has changed since the day was loaded', async () => {
  const current = [slot(17, { price: '15.00' }), slot(18)]
  const { booked, booking, submit } = await open({}, current)
  await findEva()
  for (const time of ['17:00', '18:00']) await press(time)
  await submit()
  expect(booked()).toEqual([])
  expect(booking.emitted('changed')).toHaveLength(1)

  await booking.setProps({ slots: current })
  expect(page.text()).toContain('Total: 27.00\u00a0Kč')
})

it('keeps a slot that is chosen while others are being booked', async () => {
  let answer: (reply: Reply) => void
  const { submit } = await open(() => new Promise((resolve) => (answer = resolve)))
  await findEva()
  await press('17:00')
  await submit()
  await press('18:00')
  answer!({})
  await flushPromises()
  expect(['17:00', '18:00'].map((time) => button(time).attributes('aria-pressed'))).toEqual(['false', 'true'])
})

it('keeps the chosen slots when the day loads again, except those that somebody else has taken', async () => {
  const { booking } = await open()
  const chosen = () => page.findAll('button[aria-pressed=true]').map((one) => one.text().slice(0, 5))
  for (const time of ['17:00', '18:00']) await press(time)
  await booking.setProps({ slots: [slot(17, taken), slot(18), slot(18), slot(19)] }) // overlapping hours
  expect(chosen()).toEqual(['18:00'])

  await booking.setProps({ date: '2099-12-24' })
  await booking.setProps({ slots: [slot(17), slot(18)] })
  expect(chosen()).toEqual([])
})

it('keeps a client whose last credit has just been spent, without the membership that held it', async () => {
  const { booked, booking, submit } = await open()
  await findEva()
  await press('17:00')
  await submit()
  await booking.setProps({ clients: [] })
  await press('18:00')
  expect(field('Client').element.value).toBe('Eva Malá')
  expect(page.text()).toContain('Without membership')
  await submit()
  expect(booked()[1]).toMatchObject({ client_id: 5, email: 'eva@mail.example', ticket: null })
})

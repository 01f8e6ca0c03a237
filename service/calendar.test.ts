import { afterAll, beforeAll, expect, it } from 'vitest'
import { askAs } from '../tests/ask'
import { payBooking } from './booking'
import { charges } from './demo/online-payments'
import { reservations } from './demo/reservations'
import { createService, type Service } from './server'
import { day } from './time'

let service: Service
let send: ReturnType<typeof askAs>

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  send = askAs(service)
})
afterAll(() => service.close())

const training = {
  price_alternative_id: null,
  new_event: 1,
  event_name: 'Boxing',
  date: day(3),
  time_from: '12:00',
  duration: 60,
  price: 10,
  trainer_id: null,
  event_calendar_id: 1,
  track_index: null,
  generate_in_advance_days: null,
  generate_in_advance_weeks: null,
}
const eventsOn = async (date: string) =>
  (await send('POST manager/events/index/', { start: date, end: date, finished_events: true })).events

it('takes the price of a class from the membership, and at a sign-out gives it back and moves the substitute up', async () => {
  const [first, second] = service.gyms[0]!.clients
  const ticket = first!.tickets[0]!
  Object.assign(ticket, { type: 'credit', credit: 30, expires_at: null, activates_at: null })
  await send('POST manager/events/new/participants', { ...training, client: first!.id, ticket: ticket.id })
  expect(ticket.credit).toBe(20)

  const event = (await eventsOn(day(3))).find(({ name }: { name: string }) => name === 'Boxing')
  const path = `manager/events/${event.id}/participants`
  const rest = { type: 'clients', extra_attendees: event.capacity - 1 }
  await send(`POST ${path}/${first!.id}/extra-attendees`, rest)
  await send(`POST ${path}`, { ...training, new_event: 0, client: second!.id, ticket: null })
  const waits = async () =>
    (await send(`GET ${path}`)).clients.map((one: { pivot: { backup: boolean } }) => one.pivot.backup)
  expect(await waits()).toEqual([false, true])

  await send(`DELETE ${path}?client=${first!.id}`)
  expect(await waits()).toEqual([false])
  expect(ticket.credit).toBe(30)
})

it('publishes an event when somebody signs in to a template', async () => {
  const before = await eventsOn(day(4))
  const client = service.gyms[0]!.clients[2]!.id
  const slot = { ...training, new_event: 0, date: day(4), time_from: '13:15', track_index: 1, price_alternative_id: 1 }
  await send('POST manager/events/110/participants', { ...slot, client, ticket: null })
  const ids = before.map(({ id }: { id: number }) => id)
  const made = (await eventsOn(day(4))).filter(({ id }: { id: number }) => !ids.includes(id))
  expect(made).toEqual([
    expect.objectContaining({ base_event_id: 110, start: `${day(4)} 13:15:00`, duration: 60, track_index: 1 }),
  ])
})

it('pays three hours at 1.10 by exactly 3.30 of credit', () => {
  const [client] = service.gyms[0]!.clients
  const ticket = client!.tickets[0]!
  Object.assign(ticket, { type: 'credit', credit: 3.3, expires_at: null, activates_at: null })
  payBooking(service.gyms[0]!, client!.id, ticket.id, 3 * 1.1)
  expect(ticket.credit).toBe(0)
})

const booking = {
  client_type: 'attendee',
  client_id: null,
  name: 'Ann',
  email: '',
  ticket: null,
  date_format: 'Y-m-d',
  extra_attendees: null,
  generate_in_advance_days: null,
  generate_in_advance_weeks: null,
}
it('books each place of a resource only once', async () => {
  const path = 'manager/reservables/3/reservations'
  const { reservations } = await send(`GET ${path}/${day(2)}`)
  const slot = { ...reservations[0], selected_indexes: [2, 3] }
  const bothPlaces = { ...booking, reservation_date: day(2), reservations: [slot, slot] }
  expect((await send(`POST ${path}/reserve`, bothPlaces)).status).toBe(200)
  expect((await send(`GET ${path}/${day(2)}`)).reservations[0]).toMatchObject({
    reserved: false,
    reserved_count: 2,
    reserved_indexes: [2, 3],
  })
  expect(await send(`POST ${path}/reserve`, bothPlaces)).toMatchObject({
    status: 422,
    errors: { reservations: [expect.stringContaining(`${slot.time_from} has just been booked by somebody else`)] },
  })
})

it('offers the last hours of a day that ends at midnight', async () => {
  const path = 'manager/reservables/1/reservations'
  const allowed_times = [{ start: '21:00', end: '00:00', price: 20 }]
  await send('POST owner/reservables/1/settings/overriding', { date_from: day(6), allowed_times })
  const slots = async () => (await send(`GET ${path}/${day(6)}`)).reservations
  const times = (await slots()).map(({ time_from, time_to }: Record<string, string>) => `${time_from}-${time_to}`)
  expect(times).toEqual(['21:00-22:00', '22:00-23:00', '23:00-00:00'])

  const last = (await slots())[2]
  await send(`POST ${path}/reserve`, { ...booking, reservation_date: day(6), reservations: [last] })
  expect((await slots()).map(({ reserved }: { reserved: boolean }) => reserved)).toEqual([false, false, true])
  const { daily_reservations } = await send(`GET ${path}/${day(6)}`)
  expect(daily_reservations[0].times[0].time_to).toBe(`${day(7)} 00:00:00`)
})

const rules = [
  { type: 'reservation', refund_percentage: 50, deadline_minutes: null },
  { type: 'reservation', refund_percentage: '80', deadline_minutes: 60 },
  { type: 'reservation', refund_percentage: 0, deadline_minutes: 14_400 },
]
it.each([
  ['all of it without rules', [], 1],
  ['as much as the earliest deadline allows that isn’t over', rules, 0.8],
])('gives back what each cancelled hour has cost, %s', async (_, refund_rules, share) => {
  const client = service.gyms[0]!.clients[3]!
  const ticket = client.tickets[0]!
  Object.assign(ticket, { type: 'credit', credit: 100, expires_at: null, activates_at: null })
  await send('PUT owner/settings/online-payments/refund-rules', { refundable: 'ticket', refund_rules })

  const path = 'manager/reservables/2/reservations'
  const { reservations: slots } = await send(`GET ${path}/${day(5)}`)
  const hour = (time: string) => slots.find(({ time_from }: { time_from: string }) => time_from === time)
  await send(`POST ${path}/reserve`, {
    ...booking,
    ...{ client_type: 'client', client_id: client.id, ticket: ticket.id, reservation_date: day(5) },
    reservations: [hour('15:00'), hour('16:00')],
  })
  expect(ticket.credit).toBe(100 - 9 - 14)

  const { daily_reservations } = await send(`GET ${path}/${day(5)}`)
  const { id, times } = daily_reservations.at(-1)
  await send(`DELETE manager/reservables/reservations/times/${times[1].id}/cancel`)
  expect(ticket.credit).toBeCloseTo(100 - 9 - 14 * (1 - share))
  await send(`DELETE manager/reservables/reservations/${id}/cancel`)
  expect(ticket.credit).toBeCloseTo(100 - (9 + 14) * (1 - share))
})

it('lets a second person join a repeated training instead of making it twice', async () => {
  const [first, second] = service.gyms[0]!.clients
  const date = day(1)
  const weekday = new Date(`${date}T12:00`).getDay()
  const repeated = { generate_in_advance_days: [weekday], generate_in_advance_weeks: 2 }
  const partners = { ...training, ...repeated, event_name: 'Partners', date, ticket: null }
  await send('POST manager/events/new/participants', { ...partners, client: first!.id })
  const classes = async () => {
    const all = await Promise.all([1, 8, 15].map((offset) => eventsOn(day(offset))))
    return all.flat().filter(({ name }) => name === 'Partners')
  }
  const [{ id }] = await classes()
  await send(`POST manager/events/${id}/participants`, { ...partners, new_event: 0, client: second!.id })
  expect((await classes()).map(({ capacityUsed }) => capacityUsed)).toEqual([2, 2, 2])
})

it('gives back online what was paid online for a booking', async () => {
  const gym = service.gyms[0]!
  const { id, stripe_payment_id } = reservations(gym).find((one) => one.stripe_payment_id)!
  const charge = charges(gym).find((one) => one.id === stripe_payment_id)!
  expect(charge.amount_refunded).toBe(0)
  await send(`DELETE manager/reservables/reservations/${id}/cancel`)
  expect(charge.amount_refunded).toBe(charge.amount)
})

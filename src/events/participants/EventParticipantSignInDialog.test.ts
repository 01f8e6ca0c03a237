/*
 * Works the dialog as a user does, by labels and button texts, and checks what reaches the
 * service. Each test opens it with an event or a date and presses Save, mostly after choosing a
 * client. Several give the dialog one state of the event and let the service answer with a newer
 * one: the first Save must then send nothing but show the difference, and the second goes through.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import type { GymEvent } from '@/store/events'
import { fakeService, type Reply } from '../../../tests/fakeService'
import EventParticipantSignInDialog from './EventParticipantSignInDialog.vue'

/**
 * Vuetify draws dialogs and menus in an overlay at the body, outside the mounted component, so the
 * tests search the whole document.
 */
const page = new DOMWrapper(document.body)
const eva = {
  id: 5,
  name: 'Eva Malá',
  tickets: [{ id: 50, name: 'Pass', type: 'enters', credit: '3', base_ticket_id: 9 }],
}
/**
 * The typed text is part of the key, so `choose` has to type exactly "E".
 */
const SEARCH = 'GET api/v2/manager/events/clients/search?&query=E'
const EVENT = 'GET api/v2/manager/events/7/participants'
const found = { data: [eva, { id: 6, name: 'Emil Veľký', tickets: [] }] }
/**
 * Ticket type 9 is the one that Eva's pass is based on, which lets the dialog send her ticket 50.
 */
const yoga = {
  ...{ id: 7, title: 'Yoga', start: '2026-03-29 18:00:00', price: '7.00', duration: 60, base_event_id: 101 },
  ...{ allowedTickets: [9], price_alternatives: [] },
} as unknown as GymEvent

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-28T12:00') }))

async function open(props: object, answers: Record<string, Reply>) {
  // The test's own answers come last and so replace the usual search or event.
  const sent = fakeService({ [SEARCH]: found, [EVENT]: { data: { event: yoga } }, ...answers })
  const dialog = mount(EventParticipantSignInDialog, {
    props: { modelValue: true, item: null, trainers: [], ...props },
    attachTo: document.body,
  })
  await flushPromises()
  return { sent, dialog }
}
/**
 * A label that isn't there makes the test fail here, since `get` is then called on undefined.
 */
const field = (label: string) =>
  page
    .findAll('.v-input')
    .find((one) => one.text().startsWith(label))!
    .get<HTMLInputElement>('input:not([type=hidden])')
async function press(name: string) {
  await page
    .findAll('button')
    .find((one) => one.text() === name)!
    .trigger('click')
  await flushPromises()
}
async function choose(name: string) {
  await field('Start typing the client').trigger('focus')
  await field('Start typing the client').setValue('E')
  // The clock is fake, so a search that waits for a pause in typing goes out only if time is moved
  // by hand.
  await vi.advanceTimersByTimeAsync(500)
  await flushPromises()
  const options = page.findAll('.v-autocomplete__content .v-list-item')
  await options.find((one) => one.text() === name)!.trigger('click')
  await flushPromises()
  return options.map((one) => one.text())
}

it('signs in one client after another, and keeps the fields when the service refuses', async () => {
  const call = 'POST api/v2/manager/events/7/participants'
  const { sent, dialog } = await open(
    { item: { event: yoga }, eventClients: [{ id: 6, name: 'Emil Veľký' }] },
    { [call]: { status: 422, data: { errors: { client: ['Barred.'] } } } },
  )
  expect(page.text()).toMatch(/29\.0?3\.2026 18:00/) // the time tells two classes of the same name apart
  // The search finds Eva and Emil, but Emil is already among the event's clients and isn't
  // offered.
  expect(await choose('Eva Malá')).toEqual(['Eva Malá'])
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call, body: { client: 5, ticket: 50, new_event: 0 } })
  expect(field('Start typing the client').element.value).toBe('Eva Malá')

  // From here on the service accepts the same request that it has just refused.
  fakeService({ [call]: {}, [EVENT]: { data: { event: yoga } } })
  await press('Save')
  expect(field('Start typing the client').element.value).toBe('')
  // One event for two presses: the refused one reported no change. The dialog also stays open,
  // ready for the next client.
  expect(dialog.emitted('reloadEvents')).toHaveLength(1)
  expect(dialog.emitted('update:modelValue')).toBeUndefined()
})

it('checks the credit of a membership against the chosen price', async () => {
  const alternatives = [{ id: 1, name: 'Massage', price: '28.00', duration: 45 }]
  const credit = { ...eva, tickets: [{ id: 51, name: 'Credit', type: 'credit', credit: '20.00', base_ticket_id: 9 }] }
  const event = { ...yoga, price_alternatives: alternatives }
  await open({ item: { event } }, { [SEARCH]: { data: [credit] } })
  await choose('Eva Malá')
  expect(page.text()).not.toContain('not enough credit')
  // The first radio is the event's own price of 7.00, which a credit of 20.00 covers. The second
  // is the massage for 28.00, which it doesn't.
  await page.findAll('input[type=radio]')[1]!.setValue(true)
  expect(page.text()).toContain('not enough credit')
})

it('signs nobody in at an outdated price, or at one without an amount', async () => {
  const call = 'POST api/v2/manager/events/7/participants'
  const withPrices = (child: string) => ({
    ...yoga,
    price_alternatives: [
      { id: 1, name: 'Child', price: child, duration: null },
      { id: 2, name: 'Student', price: '', duration: null },
    ],
  })
  // The dialog opens with 4.00 for a child, while the service already has 5.00.
  const { sent } = await open(
    { item: { event: withPrices('4.00') } },
    { [call]: {}, [EVENT]: { data: { event: withPrices('5.00') } } },
  )
  const radios = () => page.findAll<HTMLInputElement>('input[type=radio]').map(({ element }) => element.disabled)
  // The radios are the event's own price, Child and Student. Student has an empty price and can't
  // be chosen.
  expect(radios()).toEqual([false, false, true])
  await page.findAll('input[type=radio]')[1]!.setValue(true)
  await choose('Eva Malá')
  await press('Save')
  // Only requests that change something carry a body, so this leaves out the searches and the
  // loading of the event.
  expect(sent.filter(({ body }) => body)).toEqual([])
  expect(page.text()).toContain('Child (5.00')
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call, body: { client: 5, price_alternative_id: 1 } })

  // The price for children stays chosen for the next person. It is shown beside the button, where a press removes it.
  const kept = page.get('.v-card-actions .v-chip')
  expect(kept.text()).toBe('Child')
  await kept.get('button').trigger('click')
  await choose('Emil Veľký')
  await press('Save')
  // With the chip removed, the next person pays the event's own price, sent as null.
  expect(sent.at(-1)!.body).toMatchObject({ client: 6, price_alternative_id: null })
})

// Each row has what the service changed in the event since the dialog got it, and a text that the
// notice must contain. With 3 places used, a capacity of 5 leaves two free, but a capacity of 3
// none.
it.each([
  ['in a place that has become one of a substitute', { capacity: 3 }, 'Substitute'],
  ['at another time', { date_from: '2026-03-29 19:30:00' }, '19:30'],
  ['in another currency', { currency: 'CZK' }, '7.00\u00a0Kč'],
  ['for longer than was free', { duration: 90 }, '90 minutes'],
])('signs nobody in %s without saying so first', async (_, changed, notice) => {
  const told: string[] = []
  bus.on('notifyActionError', (messages) => told.push(String(messages)))
  const call = 'POST api/v2/manager/events/7/participants'
  const event = { ...yoga, date_from: yoga.start, capacity: 5, capacityUsed: 3 }
  // The track names the minutes it is asked about, so "90 minutes" proves that the dialog checked
  // the new duration and not the former 60.
  const track = { takenBy: (_: string, minutes: number) => [`${minutes} minutes`], renew: async () => {} }
  const { sent } = await open(
    { item: { event }, track },
    { [call]: {}, [EVENT]: { data: { event: { ...event, ...changed } } } },
  )
  await choose('Eva Malá')
  await press('Save')
  expect(sent.filter(({ body }) => body)).toEqual([])
  expect(told.join()).toContain(notice)
  await press('Save')
  expect(sent.filter(({ body }) => body)).toHaveLength(1)
})

it('signs somebody in to a course at once from each of its days', async () => {
  const call = 'POST api/v2/manager/events/7/participants'
  const course = { ...yoga, type: 'course', date_from: yoga.start } as GymEvent
  const { sent } = await open(
    { item: { event: course } },
    {
      [call]: {},
      [EVENT]: { data: { event: { ...course, date_from: '2026-03-01 18:00:00' } } }, // its first day
      [`${EVENT}?date=2026-03-29`]: { data: { event: course } },
    },
  )
  await choose('Eva Malá')
  await press('Save')
  expect(sent.at(-1)!.call).toBe(call)
})

it('creates a training by signing somebody in, and repeats it on the weekday of its date', async () => {
  const call = 'POST api/v2/manager/events/new/ncparticipants/'
  const { sent, dialog } = await open({ createDate: '2026-03-29', createTime: '09:30' }, { [call]: {} })
  await press('Unregistered clients')
  await field('Name').setValue('Oto')
  // A name alone isn't enough: Save stays disabled until there is an email. The attribute's value
  // may be empty, so the test asks only whether it exists.
  expect(page.get('button[type=submit]').attributes('disabled')).toBeDefined()
  await field('Email').setValue('oto@mail.example')
  await field('Duration').setValue('45')
  // The decimal comma must arrive as the number 12.5.
  await field('Price').setValue('12,5')
  await page.get('.v-switch input').setValue(true)
  await press('Save')
  // 2026-03-29 is a Sunday, day 0, while the clock stands on a Saturday, day 6. The repetition
  // therefore follows the date of the training and not today.
  expect(sent.at(-1)).toMatchObject({
    call,
    body: {
      ...{ name: 'Oto', email: 'oto@mail.example', new_event: 1, event_name: 'Training' },
      ...{ date: '2026-03-29', time_from: '09:30', duration: 45, price: 12.5 },
      ...{ generate_in_advance_days: [0], generate_in_advance_weeks: 2 },
    },
  })
  // Unlike signing in to an existing event, creating one closes the dialog.
  expect(dialog.emitted('update:modelValue')).toEqual([[false]])

  // The component stays mounted between closing and opening, so the switch has to be reset by the
  // dialog itself.
  await dialog.setProps({ modelValue: false })
  await dialog.setProps({ modelValue: true })
  expect(page.get<HTMLInputElement>('.v-switch input').element.checked).toBe(false)
})

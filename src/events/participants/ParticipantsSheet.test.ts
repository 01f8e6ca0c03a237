/*
 * Mounts the participants sheet into the document, answers its requests from a fake service and
 * checks both what staff see and what is sent. `open` starts most of the flow: it sets the
 * answers, mounts the sheet and then fills `openEvent`, which makes the sheet load its list. Tests
 * press buttons found through `page` and read the recorded calls. A second `fakeService` within a
 * test stands for what has changed at the service since, and its record holds only the calls made
 * after it.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import type { GymEvent } from '@/store/events'
import { fakeService, type Reply } from '../../../tests/fakeService'
import type { CalendarEntry } from '../entry'
import { busyEvents, openEvent } from './openEvent'
import ParticipantsSheet from './ParticipantsSheet.vue'

/**
 * One catch-all route in memory gives the sheet a router without depending on a real address.
 */
const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
/**
 * Searching from the body also finds what is rendered outside the root of the mounted component.
 */
const page = new DOMWrapper(document.body)
const LIST = 'GET api/v2/manager/events/7/participants'
/**
 * The sign-in has the id 70 and the client the id 5, so the path of a request shows which of them
 * was used: 70 for a day of a course, 5 elsewhere.
 */
const signIn = {
  id: 70,
  attendee_type: 'Client',
  price: '5.00',
  extra_attendees: 0,
  paid: false,
  absent: false,
  stripe_payment_id: null,
}
const eva = { id: 5, user: { name: 'Eva Malá' }, categories: [], arrears: [], notes: [], passcodes: [], pivot: signIn }
const record = { id: 7, title: 'Yoga', start: '2026-03-29 18:00:00', end: '2026-03-29 19:00:00', capacity: 10 }

afterEach(() => vi.dynamicImportSettled()) // the sheet fetches the scripts of its dialogs

/**
 * The answers have to be in place before `openEvent` is set, since loading starts then. `fields`
 * only reach the calendar's entry, so a test passes them to `list` as well if the loaded event
 * needs them.
 */
async function open(fields: object, answers: Record<string, Reply>) {
  const event = { ...record, ...fields } as GymEvent
  const sent = fakeService(answers)
  mount(ParticipantsSheet, {
    props: { allowedTickets: [], eventCalendars: [], trainers: [], locks: [] },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  // The first ten characters of `start` become the `date` in the request for a course.
  openEvent.value = { id: 7, start: record.start, end: record.end, color: '#E0013F', event } as CalendarEntry
  await flushPromises()
  return sent
}
const list = (fields: object, courses: object[] = []) => ({
  data: {
    event: { ...record, ...fields },
    clients: [eva],
    non_clients: [],
    signed_out_participants: [],
    event_courses: courses,
  },
})

it('marks who came to a course on the day that was pressed', async () => {
  // Both fields are needed: `type` adds the date to the request for the list, while
  // `generate_type` makes attendance count by day.
  const course = { type: 'course', generate_type: 'course' }
  // The 70 matches the id of Eva's sign-in, so she counts as present and pressing the button sends
  // `absent: true`.
  const day = { id: 1, date_from: '2026-03-29 18:00:00', attendee_event_course: [{ id: 70 }] }
  const mark = 'POST api/v2/manager/events/7/participants/70/absent-in-course/mark'
  const sent = await open(course, { [`${LIST}?date=2026-03-29`]: list(course, [day]), [mark]: {} })
  expect(page.get('.attendance-button').text()).toBe('Present')

  await page.get('.attendance-button').trigger('click')
  await flushPromises()
  expect(sent[1]).toMatchObject({ call: mark, body: { date: '2026-03-29', absent: true } })
  expect(sent).toHaveLength(3) // and the list again
})

it('shows nobody as absent before the day of a course has begun', async () => {
  const course = { type: 'course', generate_type: 'course' }
  const day = { id: 1, date_from: '2026-03-29 18:00:00', attendee_event_course: [] }
  // The clock is replaced before the sheet is mounted, so that its minute timer runs on the fake
  // one. At 17:55 the day, which begins at 18:00, is still ahead.
  vi.useFakeTimers({ now: new Date('2026-03-29T17:55') })
  await open(course, { [`${LIST}?date=2026-03-29`]: list(course, [day]) })
  expect(page.get('.attendance-button').attributes('aria-label')).toBe('Mark as present')

  // Ten minutes later it is 18:05, and a missing attendance entry now means absent.
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(page.get('.attendance-button').text()).toBe('Absent')
})

it('lets nobody be marked on a day that the course no longer has', async () => {
  const course = { type: 'course', generate_type: 'course' }
  // Without a course day in the answer nobody counts as present, and the press sends nothing: the
  // only call is the first load.
  const sent = await open(course, { [`${LIST}?date=2026-03-29`]: list(course) })
  expect(page.get('.attendance-button').text()).toBe('Absent')
  await page.get('.attendance-button').trigger('click')
  await flushPromises()
  expect(sent).toHaveLength(1)
})

it('says so when another desk has already taken the money', async () => {
  const tell = vi.fn()
  bus.on('notifyActionError', tell)
  await open({}, { [LIST]: list({}) })
  const paid = { ...eva, pivot: { ...signIn, paid: true } }
  // The sheet still shows "Unpaid" while the service already says "Paid". The check before the
  // change loads the list again, finds the difference and stops.
  const sent = fakeService({ [LIST]: { data: { ...list({}).data, clients: [paid] } } })
  await page.get('[aria-label="Unpaid (Mark as paid)"]').trigger('click')
  await flushPromises()
  expect(tell).toHaveBeenCalledWith([[expect.stringMatching(/changed in the meantime.*: Paid$/)]])
  // A set is compared because the list may be fetched more than once; what matters is that no
  // payment was sent.
  expect(new Set(sent.map(({ call }) => call))).toEqual(new Set([LIST]))
  expect(page.find('[aria-label="Paid (Mark as unpaid)"]').exists()).toBe(true)
})

it('signs out who has just got the money back, though the list is still loading', async () => {
  const signOut = 'DELETE api/v2/manager/events/7/participants?client=5'
  // The answers share this flag: marking the payment sets it to false, and lists requested
  // afterwards show her as unpaid.
  let paid = true
  const current = () => ({ data: { ...list({}).data, clients: [{ ...eva, pivot: { ...signIn, paid } }] } })
  await open({}, { [LIST]: current() })
  const sent = fakeService({
    [LIST]: current,
    'POST api/v2/manager/events/7/participants/5/paid/mark': () => ({ data: { paid: (paid = false) } }),
    [signOut]: {},
  })
  await page.get('[aria-label="Paid (Mark as unpaid)"]').trigger('click')
  // Nothing is flushed between the two presses, so the sign-out is asked for before the list shows
  // the refund. The changed payment must not count as another desk's doing, or the sign-out would
  // be stopped.
  await page.get('[aria-label="Sign out"]').trigger('click')
  await flushPromises()
  await page
    .findAll('button')
    .find((one) => one.text() === 'Confirm')!
    .trigger('click')
  await flushPromises()
  expect(sent.map(({ call }) => call)).toContain(signOut)
})

it('marks nothing as paid as long as nobody can tell whether it has been paid', async () => {
  await open({}, { [LIST]: list({}) })
  // The check before the payment fails with the list, so one attempt to load is all that is sent.
  const sent = fakeService({ [LIST]: { status: 503 } })
  await page.get('[aria-label="Unpaid (Mark as paid)"]').trigger('click')
  await flushPromises()
  expect(sent.map(({ call }) => call)).toEqual([LIST])
})

it('shows who is left when another desk has already signed somebody out', async () => {
  await open({}, { [LIST]: list({}) })
  // The refusal with 422 makes the sheet load the list again, which now comes without her.
  fakeService({
    [LIST]: { data: { ...list({}).data, clients: [] } },
    'POST api/v2/manager/events/7/participants/5/absent/mark': { status: 422, data: { errors: {} } },
  })
  await page.get('.attendance-button').trigger('click')
  await flushPromises()
  expect(page.text()).not.toContain('Eva Malá')
})

it('only shows who was signed in to a canceled event', async () => {
  await open({}, { [LIST]: list({ canceled: 1 }) })
  expect(page.text()).toContain('Eva Malá')
  // The button is still drawn, but within an inert section, so it shows attendance without taking
  // presses.
  expect(page.find('section[inert] .attendance-button').exists()).toBe(true)
  expect(page.find('[aria-label="Action"]').exists()).toBe(false)
  const signInButton = page.findAll('button').find((one) => one.text() === 'Sign in participant')!
  expect(signInButton.attributes('disabled')).toBeDefined()
})

it('shows no error when the list cannot be loaded, and can be opened again', async () => {
  const tell = vi.fn()
  bus.on('notifyActionError', tell)
  // A 404 isn't worth retrying, so the sheet closes silently and takes the event out of
  // `busyEvents`.
  await open({}, { [LIST]: { status: 404 } })
  expect(openEvent.value).toBeUndefined()
  expect(busyEvents.size).toBe(0)
  expect(tell).not.toHaveBeenCalled()
})

it('keeps the list when it cannot be loaded again, until the event itself is gone', async () => {
  const tell = vi.fn()
  bus.on('notifyActionError', tell)
  await open({}, { [LIST]: list({}) })
  // Each call replaces the answer first, then asks the open sheet to load again over the bus.
  const reload = async (status: number) => {
    fakeService({ [LIST]: { status } })
    bus.emit('reloadEventParticipants')
    await flushPromises()
  }
  // Both statuses are worth retrying: each is told once and leaves the loaded list standing.
  for (const status of [500, 429]) {
    await reload(status)
    expect(page.text()).toContain('Eva Malá')
  }
  expect(tell).toHaveBeenCalledTimes(2)

  await reload(404)
  // Closing may take a while, so this polls for it. The count stays at 2 because a missing event
  // isn't told as an error.
  await vi.waitUntil(() => !openEvent.value, { timeout: 4000 })
  expect(tell).toHaveBeenCalledTimes(2)
})

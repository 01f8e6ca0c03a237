/*
 * Runs the whole reservations page against a fake service and a router in memory. `open` prepares
 * the clock, the session, the answers and the address before it mounts the page. The tests then
 * change the tab or the day through the address or through events of the stubbed `DayBooking`, and
 * compare the requests, the address and the props that come out. Since `asked` empties the record
 * of requests, each call reports only what happened since the one before.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import StaffPage from '@/shell/page/StaffPage.vue'
import type { AccountType, User } from '@/store/users'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DayBooking from '../booking/DayBooking.vue'
import ReservationsPage from './ReservationsPage.vue'

const API = 'api/v2/manager/reservables'
/**
 * The two resources differ on purpose: Squash belongs to the trainer with `connectable_id` 30 and
 * is stored with the extended view, while Sauna has no trainer and is stored without it.
 */
const reservables = [
  { id: 1, name: 'Squash', public: 1, advanced_show: 1, trainer: { connectable_id: 30 } },
  { id: 2, name: 'Sauna', public: 0, advanced_show: 0, trainer: null },
]
const setup = { allowedTickets: [], locks: [], custom_email_template: null }
/**
 * The date is put into `time_from`, so a test can tell from the slots which day they were loaded
 * for.
 */
const day = (name: string) => ({
  data: { reservations: [{ time_from: name, reserved_by: [] }], daily_reservations: [], reservable_attendee_logs: [] },
})

/** Parts with dialogs are left out: while the clock of the test stands still, they would block every navigation. */
const dialogs = { PageActions: true, ReservableActions: true }
const stubs = { ...dialogs, PageTitleNavigation: true, DayBooking: true, ReservablesCalendar: true }

let router: Router
const address = () => router.currentRoute.value.fullPath

/**
 * The clock is set before the page is mounted, because "today" decides which day opens without a
 * date in the address. `days` replaces the answer for single dates, for instance with a failure,
 * and applies to both resources.
 */
async function open(path: string, { type = 'owner' as AccountType, days = {} as Record<string, Reply> } = {}) {
  vi.useFakeTimers({ now: new Date('2026-12-23T12:00:00') })
  useSession().setUser({ id: 1, account: { id: 10, type, connectable_id: 30 } } as User)
  const dates = ['2026-12-23', '2026-12-24', '2026-12-25', '2027-01-01']
  const sent = fakeService({
    // This answer is built anew for every request: it then contains resources added since, and the
    // copy keeps the page's own changes, such as `advanced_show`, out of the shared list.
    [`GET ${API}`]: () => ({ data: { ...setup, reservables: structuredClone(reservables) } }),
    'GET api/v2/manager/clients/tickets/credit': { data: { clients: [] } },
    ...Object.fromEntries(dates.map((date) => [`GET ${API}/reservations/${date}`, { data: { reservations: [] } }])),
    ...Object.fromEntries(dates.map((date) => [`GET ${API}/1/reservations/${date}`, days[date] ?? day(date)])),
    ...Object.fromEntries(dates.map((date) => [`GET ${API}/2/reservations/${date}`, days[date] ?? day(date)])),
    [`POST ${API}/1/reservations/occupied`]: { data: { occupied_times: [], free_times: [] } },
    [`POST ${API}/2/reservations/occupied`]: { data: { occupied_times: [], free_times: [] } },
    [`POST ${API}/1/show/advanced`]: {},
    [`POST ${API}/2/show/advanced`]: {},
  })
  // One route catches every path, so only the query matters to the page.
  router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push(path)
  const page = mount(ReservationsPage, {
    global: { plugins: [router], stubs },
    attachTo: document.body,
  })
  await flushPromises()
  // `booking` looks the part up at each call, since it may be replaced when the tab changes.
  return {
    page,
    booking: () => page.getComponent(DayBooking),
    /** The requests for single resources and the overview since the last call. */
    asked: () =>
      sent
        .splice(0)
        .filter(({ call }) => call.includes(`${API}/`))
        .map(({ call }) => call.replace(`${API}/`, '')),
  }
}

// The overview has an empty tab name, hence `reservable=` in the address. Today is left out of it,
// while another day stays. The 31st of February isn't taken for a day in March but ignored, which
// leads to today.
it.each<[path: string, AccountType, asked: string[], address: string]>([
  ['/', 'owner', ['GET reservations/2026-12-23'], '/?reservable='],
  ['/?date=2026-12-25', 'owner', ['GET reservations/2026-12-25'], '/?date=2026-12-25&reservable='],
  ['/?date=2026-02-31', 'owner', ['GET reservations/2026-12-23'], '/?reservable='],
  [
    '/?reservable=2&date=2026-12-25',
    'owner',
    ['GET 2/reservations/2026-12-25', 'POST 2/reservations/occupied'],
    '/?reservable=2&date=2026-12-25',
  ],
  ['/?reservable=1', 'trainer', ['GET 1/reservations/2026-12-23', 'POST 1/reservations/occupied'], '/?reservable=1'],
  // Another trainer's resource, and one that was deleted.
  ['/?reservable=2', 'trainer', ['GET reservations/2026-12-23'], '/?reservable='],
  ['/?reservable=9', 'owner', ['GET reservations/2026-12-23'], '/?reservable='],
])('opens %s for the %s', async (path, type, expected, shown) => {
  const { asked } = await open(path, { type })
  expect(asked()).toEqual(expected)
  expect(address()).toBe(shown)
})

// The requests show what each step renews. The 24th of December needs only the reservations of
// that day, while the 1st of January and another tab also need the occupied times.
it('keeps the day and the open tab in the address and over reloads', async () => {
  const { booking, asked } = await open('/?reservable=1')
  asked()
  booking().vm.$emit('update:date', '2026-12-24')
  await flushPromises()
  expect(asked()).toEqual(['GET 1/reservations/2026-12-24'])
  expect(address()).toBe('/?reservable=1&date=2026-12-24')

  booking().vm.$emit('update:date', '2027-01-01')
  await flushPromises()
  expect(asked()).toEqual(['GET 1/reservations/2027-01-01', 'POST 1/reservations/occupied'])

  // This link has no date. The page keeps the day that was open and writes it back into the
  // address.
  await router.push('/?reservable=2') // a link in the navigation
  await flushPromises()
  expect(asked()).toEqual(['GET 2/reservations/2027-01-01', 'POST 2/reservations/occupied'])
  expect(address()).toBe('/?reservable=2&date=2027-01-01')

  // The bus event loads the open tab again without changing the tab or the day.
  bus.emit('initItems')
  await flushPromises()
  expect(asked()).toEqual(['GET 2/reservations/2027-01-01', 'POST 2/reservations/occupied'])
})

// `splice(0)` empties the shared list and keeps what was in it. The page asks for no day while
// there is nothing to book, and begins with the overview once a refresh brings the resources.
// Pushing them back also restores the list for the tests below.
it('finds the first court that somebody has made since the page was opened', async () => {
  const made = reservables.splice(0)
  const { page, asked } = await open('/')
  expect(asked()).toEqual([])
  reservables.push(...made)
  page.getComponent(StaffPage).vm.$emit('refresh')
  await flushPromises()
  expect(asked()).toEqual(['GET reservations/2026-12-23'])
})

// When the 24th fails to load, the slots of the 23rd have to go, or somebody could book them under
// the wrong date. The page must show the failure and not claim that the day is empty, which would
// look the same without slots.
it('never offers the slots of another day', async () => {
  const { page, booking } = await open('/?reservable=1', { days: { '2026-12-24': { status: 500 } } })
  expect(booking().props('slots')).toEqual([{ time_from: '2026-12-23', reserved_by: [] }])
  booking().vm.$emit('update:date', '2026-12-24')
  await flushPromises()
  expect(booking().props()).toMatchObject({ slots: undefined, loading: false })
  expect(page.text()).toContain('An error occurred')
  expect(page.text()).not.toContain('No reservations have been made')
})

// The choice starts with what Squash has stored and stays on for Sauna, although Sauna is stored
// with 0. Switching off there matches the stored value and sends nothing; switching on again
// differs from it and sends one request.
it('shows single places as they were last shown, and has the choice remembered', async () => {
  const { page, booking, asked } = await open('/?reservable=1')
  const press = () => page.get('[aria-label="Extended view"]').trigger('click')
  expect(booking().props('advanced')).toBe(true)
  await router.push('/?reservable=2')
  await flushPromises()
  expect(booking().props('advanced')).toBe(true)
  asked()

  await press()
  expect(booking().props('advanced')).toBe(false)
  expect(asked()).toEqual([]) // the service has stored the same already
  await press()
  await flushPromises()
  expect(asked()).toEqual(['POST 2/show/advanced'])

  // While times are being chosen, the button has another label and a click on it changes nothing.
  booking().vm.$emit('update:choosing', true)
  await flushPromises()
  await page.get('[aria-label="Cannot be switched"]').trigger('click')
  expect(booking().props('advanced')).toBe(true)
})

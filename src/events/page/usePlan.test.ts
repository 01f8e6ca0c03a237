/*
 * Runs the whole plan in a bare component, with a memory router and a service that answers from
 * the tables below. The tests change the plan, the address or the bus, let promises and fake time
 * run on, and then compare the plan's state with the requests for events. `open` sets `plan`,
 * `router` and `employed` anew, so it comes first in each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import { storage } from '@/platform/storage'
import type { AccountType, User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import { providePlan, type Plan } from './usePlan'

const trainers = [
  { id: 3, user: { name: 'Simona' }, connectable_id: 30 },
  { id: 4, user: { name: 'Tomáš' }, connectable_id: null },
]
/**
 * Calendars 1 and 3 belong to nobody, so the chosen trainer decides whose events they show.
 * Calendars 2 and 4 bring their own trainer.
 */
const event_calendars = [
  { id: 1, type: 'normal', trainer_id: null },
  { id: 2, type: 'normal', trainer_id: 3 },
  { id: 3, type: 'variable', trainer_id: null },
  { id: 4, type: 'normal', trainer_id: 4 },
]
const event = { id: 7, title: 'Yoga', start: '2026-12-23 18:00:00', end: '2026-12-23 19:00:00', attendee_names: [] }

/** The trainers that the service has now. */
let employed: typeof trainers
let plan: Plan
let router: Router

async function open(address: string, type: AccountType = 'owner', connectable_id?: number) {
  // Today is a Wednesday in December, so a month is asked for as 2026-12-01 to 2026-12-31 and a
  // week as 2026-12-21 to 2026-12-27. The debounced reload and search also wait for this clock.
  vi.useFakeTimers({ now: new Date('2026-12-23T12:00:00') })
  employed = trainers
  useSession().setUser({ id: 1, account: { id: 10, type, connectable_id } } as User)
  const event_templates = [
    { id: 101, event_calendar_id: 1, capacity: 16 },
    { id: 102, event_calendar_id: 4, capacity: '8' },
    { id: 103, event_calendar_id: 4, capacity: '12' },
  ]
  const templates = { data: { event_templates, locks: [], allowedTickets: [], custom_email_template: null } }
  const events = { data: { events: [event, { ...event, id: 8, title: 'Box' }] } }
  // The trainers are answered by a function, so a test can replace `employed` between two loads.
  // The ids '', 3 and 4 end the paths for everyone and for the two trainers.
  const sent = fakeService({
    'GET api/v2/manager/trainers': () => ({ data: { trainers: employed, event_calendars } }),
    ...Object.fromEntries(['', 3, 4].map((id) => [`GET api/v2/manager/events/templates/${id}`, templates])),
    ...Object.fromEntries(['', 3, 4].map((id) => [`POST api/v2/manager/events/index/${id}`, events])),
  })
  router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  // The address has to be in place before mounting, because the plan reads the query during setup.
  await router.push(address)
  const setup = () => {
    plan = providePlan()
    return () => null
  }
  mount({ setup }, { global: { plugins: [router] } })
  await flushPromises()
  /** The requests for events since the last call: calendar, trainer, days and whether finished events are wanted. */
  return () =>
    sent
      .splice(0)
      .filter(({ call }) => call.includes('/events/index/'))
      .map(({ call, body }) => {
        const { event_calendar_id, start, end, finished_events } = body as Record<string, unknown>
        // `join` writes null and undefined as nothing. "1  2026-12-01 2026-12-31 " thus means
        // calendar 1, no trainer in the path, and no wish for finished events.
        return [event_calendar_id, call.split('/').at(-1), start, end, finished_events].join(' ')
      })
}
const tabs = () => plan.tabs.map(({ calendar }) => calendar.id)

// Account 30 is linked to trainer 3, who owns calendar 2, hence "2 3". Account 31 matches no
// trainer, so no calendar is visible and no events are requested.
it.each<[address: string, AccountType, connectableId: number | undefined, tabs: number[], asked: string[]]>([
  ['/', 'owner', undefined, [1, 2, 3, 4], ['1  2026-12-01 2026-12-31 ']],
  ['/?event_calendar=event_calendar-99', 'owner', undefined, [1, 2, 3, 4], ['1  2026-12-01 2026-12-31 ']],
  ['/?event_calendar=event_calendar-4', 'owner', undefined, [1, 2, 3, 4], ['4 4 2026-12-01 2026-12-31 ']],
  // An account that may not see all calendars gets its own, whatever the address says.
  ['/?event_calendar=event_calendar-4', 'trainer', 30, [2], ['2 3 2026-12-01 2026-12-31 ']],
  ['/', 'trainer', 31, [], []],
])('opens the right calendar at %s for the %s %s', async (address, type, connectableId, shown, asked) => {
  const question = await open(address, type, connectableId)
  expect([tabs(), question()]).toEqual([shown, asked])
  expect(router.currentRoute.value.query.event_calendar).toBe(
    plan.activeCalendar ? `event_calendar-${plan.activeCalendar.id}` : undefined,
  )
})

it('shows a variable calendar by the day, with finished events, and remembers neither of these settings', async () => {
  const question = await open('/')
  question()
  plan.view = 'week'
  await flushPromises()
  plan.move(1)
  await flushPromises()
  // One step moves the day from 23 to 30 December, whose week ends in the next year. A week asks
  // for finished events even though the setting is off.
  expect(question()).toEqual(['1  2026-12-21 2026-12-27 true', '1  2026-12-28 2027-01-03 true'])

  await router.replace({ query: { event_calendar: 'event_calendar-3' } })
  await flushPromises()
  expect([plan.view, plan.showsFinished, plan.showsOwnTemplates]).toEqual(['day-variable', true, true])
  // The day reached in the week view is kept when the variable calendar opens.
  expect(question()).toEqual(['3  2026-12-30 2026-12-30 true'])

  await router.replace({ query: { event_calendar: 'event_calendar-1' } })
  await flushPromises()
  expect([plan.view, plan.showsFinished, plan.showsOwnTemplates]).toEqual(['week', false, false])
  // Leaving the variable calendar returns to today, so this is the week of 23 December again and
  // not that of the 30th.
  expect(question()).toEqual(['1  2026-12-21 2026-12-27 true'])
  expect([storage.get('events-defaultCalendarType'), storage.get('showFinishedEvents-calendar')]).toEqual([
    'week',
    undefined,
  ])
})

it('reloads in one request without emptying the calendar, and ends the search and the marking', async () => {
  const question = await open('/')
  question()
  plan.search = 'box'
  await vi.advanceTimersByTimeAsync(300)
  plan.nextMarking()
  plan.nextMarking()
  // The first press allows marking, the second marks what is shown. The search leaves only "Box",
  // so event 8 alone is marked.
  expect([plan.shown.length, plan.marked.map(({ id }) => id)]).toEqual([1, [8]])

  bus.emit('initItems')
  bus.emit('reloadEvents')
  await nextTick()
  // Looks before the 100 ms of the debounce are over, when the calendars are already loading
  // again. The old entries must still be there.
  expect(plan.entries).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(100)
  expect(question()).toEqual(['1  2026-12-01 2026-12-31 '])
  expect([plan.search, plan.shown.length, plan.marking, plan.marked]).toEqual(['', 2, 'off', []])
})

it('unmarks all events, also those that a search hides', async () => {
  await open('/')
  plan.nextMarking()
  plan.nextMarking()
  plan.search = 'box'
  await vi.advanceTimersByTimeAsync(300)
  // This third press turns marking off while "Yoga" is hidden. Clearing the search afterwards
  // reveals whether its mark went too.
  plan.nextMarking()
  plan.search = ''
  await vi.advanceTimersByTimeAsync(300)
  expect([plan.shown.length, plan.marked]).toEqual([2, []])
})

it('asks for the chosen trainer, and goes back to everyone', async () => {
  const question = await open('/')
  plan.selectedTrainer = 4
  await flushPromises()
  plan.selectedTrainer = null
  await flushPromises()
  // The first three characters hold the calendar and the trainer. Calendar 1 has no trainer of its
  // own, so the chosen one is sent.
  expect(question().map((text) => text.slice(0, 3))).toEqual(['1  ', '1 4', '1  '])
})

it('shows everyone when the chosen trainer is gone', async () => {
  const question = await open('/')
  plan.selectedTrainer = 4
  await flushPromises()
  question()
  // Only trainer 3 is left. The chosen id 4 then finds nobody, which counts as everyone.
  employed = trainers.slice(0, 1)
  bus.emit('initItems')
  await vi.advanceTimersByTimeAsync(100)
  expect([plan.selectedTrainer, question().at(-1)]).toEqual([null, '1  2026-12-01 2026-12-31 '])
})

it('knows the largest class of the calendar that is asked for, not of the open one', async () => {
  await open('/')
  const [first, second, , last] = plan.eventCalendars
  // Calendar 1 is open and has 16, calendar 2 has no templates, and calendar 4 has '8' and '12',
  // which must be compared as numbers.
  expect([first!, second!, last!, undefined].map(plan.largestCapacityOf)).toEqual([16, null, 12, null])
})

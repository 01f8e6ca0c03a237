/*
 * Checks what several stores send to the service: the method and path, the names in the body, and
 * what becomes of empty values. The stores run for real against a fake service; `requestOf` runs
 * one action and yields its request, while `fakeService` supplies answers and records what was
 * asked. The later tests also change the page's address and the connection, which the whole file
 * shares, so both are put back afterwards.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService, requestOf } from '../../tests/fakeService'
import { useCommunication } from './communication'
import { useEmployees } from './employees'
import { useGymOrders } from './gym-orders'
import { useImprovements } from './improvements'
import { useSocial } from './social'
import { useStaffAccounts } from './staff-accounts'
import { useStats } from './stats'

const STATS = 'api/v2/owner/stats'
/**
 * The same two dates as in `days`, but named as the body has them; change both together.
 */
const period = { date_from: '2026-12-01', date_to: '2026-12-31' }
/**
 * The annotation keeps this a pair. As a plain string[] it couldn't be spread into the calls'
 * fixed lists of values.
 */
const days: [string, string] = ['2026-12-01', '2026-12-31']
/**
 * The origin is that of the test page, so it has to match the environment's address.
 */
const redirect_url = 'http://localhost:3000/gym-orders'

// The actions are functions so that a store is first used inside its test, not while the table is
// built. Some rows pin down conversions: `false` is sent as `period_has: 0`, a null page is
// written out as `page=null`, a null cursor leaves the query out, and 'a+b=' is escaped to
// a%2Bb%3D.
it.each([
  ['statistics', () => useStats().getBasicStats(days), `POST ${STATS}/basic`, period],
  [
    'whoever came less than ten times',
    () => useStats().getClientsAdvancedFilterStats([...days, 'current', false, 10, ['beeps']]),
    `POST ${STATS}/attendance/advanced`,
    { ...period, period_type: 'current', period_has: 0, period_value: 10, sources: ['beeps'] },
  ],
  [
    'the first page of a new search',
    () => useStats().getNonClientsAttendanceStats([...days, null, 20]),
    `POST ${STATS}/non-clients-attendance?page=null`,
    { ...period, per_page: 20 },
  ],
  [
    'the newest activities',
    () => useStats().getActivities([null, ...days, null]),
    `POST ${STATS}/activities`,
    { ...period, staff_account_id: null },
  ],
  [
    'more activities',
    () => useStats().getActivities(['a+b=', ...days, 21]),
    `POST ${STATS}/activities?cursor=a%2Bb%3D`,
    { ...period, staff_account_id: 21 },
  ],
  [
    'an account to change, without its type',
    () => useStaffAccounts().updateStaffAccount([21, 'Eva', '', ['can_communicate'], [2], '']),
    'PUT api/v2/owner/settings/staff-accounts/21',
    { name: 'Eva', email: '', permissions: ['can_communicate'], categories: [2], dotypos_branch_id: '' },
  ],
  ['a way in or out', () => useEmployees().manualBeep([3]), 'POST api/v2/manager/employees/3/beep', {}],
  [
    'a comment to delete',
    () => useImprovements().deleteComment([5, 8]),
    'DELETE api/v2/owner/improvements/5/comments/8',
    undefined,
  ],
  [
    'posts of every kind',
    () => useSocial().getSocialPosts([null, 'reports']),
    'POST api/v1/app/social/posts/index',
    { page: 1, type: null, sort_by: 'reports' },
  ],
])('asks for %s', async (_, act, call, body) => {
  // An unexpected field with a value fails here, which is how the row about the staff account
  // proves that no type is sent.
  expect(await requestOf(act)).toEqual({ call, body })
})

it('asks for the attendance of one employee by the month first', async () => {
  const call = 'POST api/v2/manager/employees/3/attendance/export'
  // The header is needed because the download takes the file's name from what follows "filename=".
  const sent = fakeService({ [call]: { data: new Blob(), headers: { 'content-disposition': 'filename=a.csv' } } })
  await useEmployees().downloadEmployeeAttendance(['2026-12', 3])
  expect(sent).toMatchObject([{ call, body: { date: '2026-12' } }])
})

it('sends the payment page back to the page now shown, without its query', async () => {
  // Sets a query and a hash without loading a page; the expected address has neither.
  history.replaceState(null, '', '/gym-orders?orderNumber=17#list')
  const requests = [
    () => useGymOrders().storeGymOrder(['card', [], 'a@b.example', '421']),
    () => useGymOrders().changeGymOrderPaymentMethod([1, 'card']),
    () => useGymOrders().getOrderPaymentLink([1]),
  ]
  for (const act of requests) expect((await requestOf(act)).body).toMatchObject({ redirect_url })
  history.replaceState(null, '', '/')
})

it('writes a message as a form, without what is empty', async () => {
  const { previewMessages, sendMessages } = useCommunication()
  // Entries keep their order and repeat a name for each value, so the clients [1, 2] show up as
  // two `clients[]` pairs.
  const formOf = async (act: () => Promise<unknown>) => [...((await requestOf(act)).body as FormData).entries()]
  expect(await formOf(() => previewMessages(['Hi', '', '', 'all_clients', [], [], 'sms']))).toEqual([
    ['text', 'Hi'],
    ['type', 'all_clients'],
    ['send_type', 'sms'],
  ])

  const file = new File(['plan'], 'plan.pdf')
  const form = await formOf(() =>
    sendMessages(['Plan', 'Hi', [file], 7, 'event', 'selected_clients', [1, 2], [4], 'email']),
  )
  // Form values are text, so 7 is expected as '7'. Title and attachments come last, although the
  // title is the first argument.
  expect(form).toEqual([
    ...[
      ['text', 'Hi'],
      ['connectable_id', '7'],
      ['connectable_type', 'event'],
      ['type', 'selected_clients'],
    ],
    ...[
      ['send_type', 'email'],
      ['clients[]', '1'],
      ['clients[]', '2'],
      ['categories[]', '4'],
    ],
    ...[
      ['title', 'Plan'],
      ['attachments[]', file],
    ],
  ])
})

/**
 * Sets both sources of the connection's state: the property for code that reads it, and the event
 * for code that listens, since a changed property alone notifies nobody.
 */
const connect = (isConnected: boolean) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isConnected)
  dispatchEvent(new Event(isConnected ? 'online' : 'offline'))
}
// Runs after a failed test too, so being offline can't leak into the next one.
afterEach(() => connect(true))

it('asks nothing of the feed while offline, and asks again once there is a connection', async () => {
  const sent = fakeService({ 'GET api/v1/app/social/posts/4': {} })
  const blink = vi.fn()
  bus.on('blinkOffline', blink)
  /** Only the feed's requests: other data may be loaded again, too, once there is a connection. */
  const asked = () => sent.filter(({ call }) => call.includes('social')).length

  connect(false)
  expect(await useSocial().getSocialPost([4])).toBeUndefined()
  // The counts add up over the test. Offline there is no request and one blink; afterwards [1, 1]
  // means one request and no second blink.
  expect([asked(), blink.mock.calls.length]).toEqual([0, 1])

  connect(true)
  expect(await useSocial().getSocialPost([4])).toBeDefined()
  expect([asked(), blink.mock.calls.length]).toEqual([1, 1])
})

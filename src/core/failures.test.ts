/*
 * Checks which notice people get for a failed request, and whether the lists are loaded anew after
 * it. Control takes one path: fakeService sets the answer, a call through http or a store rejects,
 * tellFailure works on the error, and a mock on the bus records what it emits. The listener has to
 * be added before the request, or it would miss the event. Where rows share one answer, the kind
 * of request decides the outcome.
 */
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { bytes } from '@/platform/downloads'
import { http, preventsChange } from '@/platform/http'
import { useReceipts } from '@/store/receipts'
import { useStaffAccounts } from '@/store/staff-accounts'
import { fakeService } from '../../tests/fakeService'
import { tellFailure } from './failures'

/**
 * Messages come in two shapes: a list of lists, as here, or lists by field name, as in `errors`.
 */
const outage = [['We are currently having a problem connecting to our servers']]
const doubt = [['It may have gone through all the same. Please check before you try again']]
const signedOut = [['You have been signed out. What you did last was not saved, and nothing was sold.']]
const errors = { password: ['Too short'] }

// An outage or a lost session wins over the refusal text, since reasonOf checks them first. That
// text in turn wins over codes, field errors and the reasons for 403 and 413. Code 3001 has a text
// that hides the field errors; code 1 has none, so they are shown. A 503 is an outage without
// doubt, hence one message instead of two.
it.each([
  { answer: 'silence', told: [...outage, ...doubt], toldWithText: [...outage, ...doubt] },
  { answer: { status: 504 }, told: [...outage, ...doubt], toldWithText: [...outage, ...doubt] },
  { answer: { status: 500 }, told: [...outage, ...doubt], toldWithText: [...outage, ...doubt] },
  { answer: { status: 524 }, told: [...outage, ...doubt], toldWithText: [...outage, ...doubt] },
  { answer: { status: 408 }, told: [...outage, ...doubt], toldWithText: [...outage, ...doubt] },
  { answer: { status: 503 }, told: outage, toldWithText: outage },
  {
    answer: { status: 403, data: { message: 'This action is unauthorized.' } },
    told: [['You do not have permission to do this']],
    toldWithText: [['The passwords do not match']],
  },
  {
    answer: { status: 413, data: '<html>413 Request Entity Too Large</html>' },
    told: [['The maximum size limit for your files has been exceeded']],
    toldWithText: [['The passwords do not match']],
  },
  { answer: { status: 401, data: { message: 'Unauthenticated.' } }, told: signedOut, toldWithText: signedOut },
  { answer: { status: 403, data: { errors } }, told: errors, toldWithText: [['The passwords do not match']] },
  { answer: { status: 422, data: { errors } }, told: errors, toldWithText: [['The passwords do not match']] },
  {
    answer: { status: 422, data: { errors, error_code: 3001 } },
    told: [['The cash register is closed']],
    toldWithText: [['The passwords do not match']],
  },
  {
    answer: { status: 422, data: { errors, error_code: 1 } },
    told: errors,
    toldWithText: [['The passwords do not match']],
  },
] as const)('tells people why something has failed: %j', async ({ answer, told, toldWithText }) => {
  fakeService({ 'POST password': answer })
  const heard = vi.fn()
  bus.on('notifyActionError', heard)
  // Should the request succeed, nothing is told, and the expectation below fails as well.
  await http.post('password').catch((error) => {
    tellFailure(error)
    tellFailure(error, 'passwords_does_not_match')
  })
  expect(heard.mock.calls).toEqual([[told], [toldWithText]])
})

it.each([
  ['a question', () => http.get('x')],
  ['a question that is a POST', () => http.post('x', {}, { changesNothing: true })],
  ['a file', () => http.post('x', {}, bytes)],
  ['a record that is overwritten', () => http.put('x')],
  ['a call that may be sent twice', () => http.post('x', {}, { harmless: true })],
  [
    'a change that never left',
    () => {
      // Both the property and the event are needed to cover code that reads the state and code
      // that listens for it.
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
      dispatchEvent(new Event('offline'))
      return http.post('x')
    },
  ],
])('does not warn that it may have been done after %s', async (_, ask) => {
  fakeService({ 'GET x': 'silence', 'POST x': 'silence', 'PUT x': 'silence' })
  const heard = vi.fn()
  bus.on('notifyActionError', heard)
  await ask().catch((error) => tellFailure(error))
  // The real getter is back before the event, so that listeners don't read the mocked value. The
  // calls recorded in `heard` are still needed below.
  vi.restoreAllMocks()
  dispatchEvent(new Event('online'))
  // One entry is the reason alone; with the doubt there would be two.
  expect(heard.mock.calls[0]![0]).toHaveLength(1)
})

it.each([
  ['a message that was to be reviewed', { changesNothing: true }, 'You have been signed out'],
  ['a wrong password', { changesPerson: true }, 'Unauthenticated'],
])('tells the end of the session from a wrong password: %s', async (_, options, told) => {
  fakeService({ 'POST x': { status: 401, data: { errors: { password: ['Unauthenticated'] } } } })
  const heard = vi.fn()
  bus.on('notifyActionError', heard)
  await http.post('x', {}, options).catch((error) => tellFailure(error))
  // Object.values gives the same form for both shapes: `[[text]]` stays as it is, and `{ password:
  // [text] }` becomes `[[text]]`.
  expect(Object.values(heard.mock.calls[0]![0])).toEqual([[told]])
})

// The first call is a GET, which counts as a mere question in the table above, but this one
// changes something. Exactly one notice is expected, so the stores must not tell the failure
// themselves.
it.each([
  ['GET api/v2/owner/settings/staff-accounts/3/pin/reset', () => useStaffAccounts().resetPin([3])],
  ['DELETE api/v2/manager/receipts/3?type=receipt', () => useReceipts().deleteReceipt([3, false, 'receipt'])],
])('warns that it may have been done also after %s', async (call, act) => {
  fakeService({ [call]: 'silence' })
  const heard = vi.fn()
  bus.on('notifyActionError', heard)
  await act().catch(tellFailure)
  expect(heard.mock.calls).toEqual([[[...outage, ...doubt]]])
})

it.each([
  ['a record that a colleague has removed', () => http.delete('x'), 1],
  [
    'one that was looked for right before a change',
    () =>
      http.get('x').catch((error) => {
        // The request and the 404 are the same as in the row 'a question'; only this wrapping
        // turns 0 reloads into 1.
        throw preventsChange(error)
      }),
    1,
  ],
  ['a question', () => http.get('x'), 0],
  ['an unknown card', () => http.post('x', {}, { changesNothing: true }), 0],
])('loads the lists anew when the service no longer finds what somebody changes: %s', async (_, ask, times) => {
  const gone = { status: 404, data: { errors: { id: ['This record no longer exists.'] } } }
  fakeService({ 'DELETE x': gone, 'GET x': gone, 'POST x': gone })
  const heard = vi.fn()
  bus.on('initItems', heard)
  await ask().catch((error) => tellFailure(error))
  expect(heard).toHaveBeenCalledTimes(times)
})

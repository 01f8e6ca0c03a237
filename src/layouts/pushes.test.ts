/*
 * Feeds single pushes to handlePush and compares what reaches the bus, in order, with the expected
 * events. A wildcard listener collects the events in a shared array and a replaced audio player
 * counts the sounds; both records are reset before each test. Separate tests cover when a check-in
 * rings and how its text names the locker.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import type { GymSettings } from '@/store/settings'
import { checkInText, handlePush } from './pushes'

const emitted: [event: PropertyKey, payload: unknown][] = []
let sounds = 0

beforeEach(() => {
  // Empties the array in place, because the listener and the tests hold the same constant array.
  emitted.length = sounds = 0
  vi.spyOn(console, 'warn').mockImplementation(() => {}) // no desktop notices here
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async () => void sounds++)
  bus.on('*', (event, payload) => emitted.push([event, payload]))
})

/**
 * The second argument alone picks the handler; the type is filled in only to make the push
 * complete.
 */
const push = (kind: string, fields: object) => handlePush({ type: `X\\${kind}`, ...fields }, kind)
const anna = {
  created_at: '2026-01-05 10:00:00',
  user: { name: 'Anna' },
  inout: 'in',
  status: 'active',
  show_small_notification: true,
}

// The two check-ins with a products flag differ in their list: null asks for the sidebar info,
// while an empty array counts as known. An unknown kind such as SomethingNew must pass without an
// event or an error.
it.each<[kind: string, fields: object, events: typeof emitted]>([
  ['PipNotification', { ...anna, show_small_notification: false }, []],
  [
    'PipNotification',
    { ...anna, flags: ['products'], products: null },
    [
      ['getSidebarInfo', undefined],
      ['notifyBeepPerformed', ['Anna Check-in', '#2E7D32']],
    ],
  ],
  [
    'PipNotification',
    { ...anna, inout: 'out', status: 'notActive', flags: ['products'], products: [] },
    [
      ['notifyBeepPerformed', ['Anna Check-out', '#C62828']],
      ['openConnectedCashDrawer', undefined],
    ],
  ],
  ['SpecialCardNotification', { special_card: { id: 3, action: 'pip:man' } }, [['reloadLockers', undefined]]],
  [
    'SpecialCardNotification',
    { special_card: { id: 3, action: 'lock_point:entry' } },
    [['showEntrySpecialCardBottomSelect', [3]]],
  ],
  ['CardNotification', { new: true, no_redirect: '1', uuid: 'a1' }, []],
  ['CardNotification', { new: true, uuid: 'a1' }, [['registerUpdateClient', [null, 'a1']]]],
  ['DotypayPaymentStatusNotification', { payment_type: 'payment_failed', amount: 5 }, []],
  [
    'WordlineTerminalStatusNotification',
    { show: false, amount: 5, wordline_payment_id: 9, status: 'paid' },
    [['hideWordlinePaymentStatus', [5, 9, 'paid']]],
  ],
  ['SomethingNew', {}, []],
])('handles the push %s %j', (kind, fields, events) => {
  push(kind, fields)
  expect(emitted).toEqual(events)
})

it.each([
  ['always', 'active', 1],
  ['inactive_membership', 'active', 0],
  ['inactive_membership', 'notActive', 1],
  ['never', 'notActive', 0],
])('with the sound on "%s" a check-in that is %s rings %i times', (beep_notification, status, times) => {
  useRoot().gymSettings = { beep_notification } as Partial<GymSettings>
  push('PipNotification', { ...anna, status })
  expect(sounds).toBe(times)
})

it('names the locker', () => {
  const beep = { type: '', ...anna, inout: 'in', locker_group_name: 'Men', locker_number: 12 } as const
  expect(checkInText(beep)).toBe('Anna Check-in: Men(12)')
  // Without a number the brackets go too, so no "Men()" or "Men(undefined)" appears.
  expect(checkInText({ ...beep, locker_number: undefined })).toBe('Anna Check-in: Men')
})

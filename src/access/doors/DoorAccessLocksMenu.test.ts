/*
 * Checks the menu that opens doors from afar, against a fake service. `openMenu` mounts it with a
 * chosen answer to the unlock request, and the tests compare the button's text, the messages sent
 * over the bus and the number of requests. The last test covers the synchronisation of locks.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DoorAccessLocksMenu from './DoorAccessLocksMenu.vue'
import { useSynchronisation } from './useSynchronisation'

const lock = { id: 7, name: 'Sauna', macid: 'AA:BB:CC:DD:EE:FF/1', position: 1, auto_unlock_methods: [] }
/**
 * Records both kinds of message in one list, so a test can see that one was sent and the other
 * wasn't.
 */
const told = vi.fn()

beforeEach(() => {
  told.mockReset()
  bus.on('notifyActionSuccess', (messages) => told('opened', messages))
  bus.on('notifyActionError', (errors) => told('failed', errors))
})

/**
 * Loads the menu with a single lock, so the first button found is that lock's.
 */
async function openMenu(reply: Reply) {
  const sent = fakeService({
    'GET api/v2/owner/door-access-locks': { data: { physical_locks: [lock], door_access_user: null } },
    'POST api/v2/owner/door-access-locks/7/unlock': reply,
  })
  const menu = mount(DoorAccessLocksMenu)
  await flushPromises()
  const button = menu.get('button')
  return {
    button,
    // Counts afresh at each call, since `sent` grows as the menu makes requests.
    presses: () => sent.filter(({ call }) => call.startsWith('POST')).length,
    async press() {
      await button.trigger('click')
      await flushPromises()
    },
  }
}

it('opens a door once, however often it is pressed, until the lock has closed again', async () => {
  vi.useFakeTimers()
  const { button, press, presses } = await openMenu({ data: { success: true, messages: [['Sauna is open']] } })
  // The first two presses fall together, before any answer; the third comes when the door is
  // already shown as open. None of the extra ones may send a request.
  await Promise.all([press(), press()])
  await press()
  expect(presses()).toBe(1)
  expect(button.text()).toBe('Unlocked')
  expect(told.mock.calls).toEqual([['opened', [['Sauna is open']]]])

  // After three seconds the button is ready again, and a new press does send a second request.
  await vi.advanceTimersByTimeAsync(3000)
  expect(button.text()).toBe('Unlock')
  await press()
  expect(presses()).toBe(2)
})

const notFromAfar = 'Sauna: The lock is not allowed to be unlocked remotely'
const notConnected = 'Sauna: The lock is not connected to WiFi'
// An answer without `success` counts as a failure, like an explicit false. Statuses 422 and 500
// are blamed on the lock, while 403 and 503 keep their own messages because they say nothing about
// it.
it.each<[string, Reply, string]>([
  ['opens only to a phone beside it', { data: { success: false } }, notFromAfar],
  ['is not said to have opened', { data: {} }, notFromAfar],
  ['is out of reach', { status: 422, data: { errors: { lock: ['Offline'] } } }, notConnected],
  ['is out of reach of the service', { status: 500 }, notConnected],
  ['may not be opened by this person', { status: 403 }, 'You do not have permission to do this'],
  [
    'is asked of a service that is down',
    { status: 503 },
    'We are currently having a problem connecting to our servers',
  ],
])('never shows a door as open that %s', async (_, reply, reason) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { button, press, presses } = await openMenu(reply)
  await press()
  expect(button.text()).toBe('Unlock')
  expect(told.mock.calls).toEqual([['failed', [[reason]]]])
  // A failure must not block the button as a success does: the person can try again at once.
  await press()
  expect(presses()).toBe(2)
})

// The empty text is falsy, so success has to be judged by the request going through and not by its
// data.
it('counts the synchronisation as done when the service answers with an empty text', async () => {
  fakeService({ 'GET api/v2/owner/door-access/users/locks/synchronize': { data: '' } })
  expect(await useSynchronisation().run()).toBe(true)
})

/*
 * Checks when `follow` asks the service, when it relies on the push, and when it gives up. The
 * tests move fake time forward, switch `root.hearsPushes` to open or close the channel, and swap
 * `answer` to change what the service knows. `asked` counts the questions, while `told` collects
 * in order what was found by asking and 'unknown' for giving up. A push that is heard directly
 * ends the waiting without an entry in `told`.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { bus, type SocketNotification } from '@/platform/bus'
import type { Gym } from '@/store/gyms'
import { useRoot } from '@/store'
import type { User } from '@/store/users'
import { follow } from './follow'
import { useSession } from './session'

const OVERDUE = 5_000
const LIMIT = 60_000
const push: SocketNotification = { type: 'Kavoro\\PipNotification', id: 7 }

let told: unknown[]
let asked: number
/** What the service knows when it is asked. */
let answer: () => SocketNotification | undefined
let root: ReturnType<typeof useRoot>

// The fake timers come first, because `follow` sets its timers on them. The channel starts open,
// so that no gap makes it ask at once.
beforeEach(() => {
  vi.useFakeTimers()
  root = useRoot()
  Object.assign(root, { myGym: { id: 1 } as Gym, hearsPushes: true })
  told = []
  asked = 0
  answer = () => push
  bus.on('lostPush', (lost) => told.push(lost))
})

const start = (request?: Promise<unknown>, overdue: number | undefined = OVERDUE) =>
  follow(
    {
      isMeant: ({ id }, kind) => kind === 'PipNotification' && id === 7,
      ask: async () => (asked++, answer()),
      overdue,
      limit: LIMIT,
      giveUp: () => told.push('unknown'),
    },
    request,
  )
const wait = (time: number) => vi.advanceTimersByTimeAsync(time)
const hear = (id = 7) => bus.emit('notification:PipNotification', { ...push, id })

it.each(['before', 'after'])('asks nothing when the push comes in time, also %s the answer', async (when) => {
  let finish = () => {}
  start(new Promise<void>((resolve) => (finish = resolve)))
  if (when === 'before') hear()
  finish()
  // One millisecond before the push would be overdue. After it is heard, neither the closed
  // channel nor the limit may have any effect.
  await wait(OVERDUE - 1)
  hear()
  root.hearsPushes = false
  await wait(LIMIT)
  expect([asked, told]).toEqual([0, []])
})

it('asks once when the push is overdue, and not in a loop while the channel works', async () => {
  answer = () => undefined
  start()
  hear(8) // somebody else's
  await wait(OVERDUE)
  // With an open channel, an empty answer sets no new timer, so the count stays at 1.
  await wait(LIMIT / 2)
  expect([asked, told]).toEqual([1, []])
  hear() // late
  await wait(LIMIT)
  expect([asked, told]).toEqual([1, []])
})

it('asks after a gap of six seconds, in which the push was lost', async () => {
  answer = () => undefined
  start(undefined, undefined)
  await wait(1_000)
  root.hearsPushes = false
  await wait(2_000)
  expect(asked).toBe(0)
  // The channel closed at 1 second, so the questions come after pauses of 3 seconds, at 4 and 7
  // seconds, and find nothing. Its opening then asks at once.
  await wait(4_000)
  answer = () => push
  root.hearsPushes = true
  await wait(0)
  expect(told).toEqual([push])
  await wait(LIMIT)
  expect(told).toEqual([push])
})

it('waits for the answer that is on its way when the limit ends, as after the sleep of a phone', async () => {
  let reply!: (found: SocketNotification) => void
  answer = () => new Promise((resolve) => (reply = resolve)) as never
  start()
  // The question asked after 5 seconds is still open at the limit, which waits for it before
  // giving up.
  await wait(LIMIT)
  expect(told).toEqual([])
  reply(push)
  await wait(0)
  expect(told).toEqual([push])
})

it('asks again and again without a channel, and tells when nobody can know', async () => {
  root.hearsPushes = false
  answer = () => undefined
  start()
  // Questions at 0, 3, 6 and 9 seconds make four.
  await wait(10_000)
  expect([asked, told]).toEqual([4, []])
  answer = () => push
  await wait(3_000)
  expect(told).toEqual([push])

  answer = () => {
    throw new Error('The service is gone, too')
  }
  start()
  await wait(LIMIT)
  expect(told).toEqual([push, 'unknown'])
  const before = asked
  await wait(LIMIT)
  expect(asked).toBe(before)
})

it('forgets what was refused, and what belongs to another gym or person', async () => {
  root.hearsPushes = false
  start(Promise.reject(new Error('Refused')))
  await wait(LIMIT)
  expect([asked, told]).toEqual([0, []])
  start()
  // The gym changes before the request's answer is handled, so the first look sees another owner
  // and stops without asking.
  root.myGym = { id: 2 } as Gym
  await wait(LIMIT)
  start()
  useSession().setUser({ id: 2 } as User)
  await wait(LIMIT)
  expect(told).toEqual([])
})

import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { askAhead, takeAhead } from './ahead'

it('uses an answer that was requested ahead only once, and not after a check-in has changed the data', async () => {
  const ask = vi.fn(async () => ask.mock.calls.length)
  askAhead('lockers', ask)
  expect([await takeAhead('lockers', ask), await takeAhead('lockers', ask)]).toEqual([1, 2])
  askAhead('lockers', ask)
  bus.emit('notification:PipNotification', {} as never)
  expect(await takeAhead('lockers', ask)).toBe(4)
})

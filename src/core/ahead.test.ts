import { expect, it, vi } from 'vitest'
import { askAhead, takeAhead } from './ahead'
import { bus } from './bus'

it('takes what was asked ahead once, and asks again for what a check-in has changed since', async () => {
  const ask = vi.fn(async () => ask.mock.calls.length)
  askAhead('lockers', ask)
  expect([await takeAhead('lockers', ask), await takeAhead('lockers', ask)]).toEqual([1, 2])
  askAhead('lockers', ask)
  bus.emit('notification:PipNotification', {} as never)
  expect(await takeAhead('lockers', ask)).toBe(4)
})

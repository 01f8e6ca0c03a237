/*
 * Runs the paging of a client's timeline without a component and moves a fake clock past its pause
 * of 500 ms. One test changes the client while an answer is still due, the other lets a reload
 * fail.
 */
import { effectScope, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { fakeService } from '../../../tests/fakeService'
import { useActivityPages } from './useActivityPages'

const page = (ids: number[], total: number) => ({
  data: { activities: { data: ids.map((id) => ({ id, action: 'ticket:expired', data: {} })), total } },
})
const path = (client: number, number: number) => `GET api/v2/manager/clients/${client}/activity?page=${number}`

test('a late page of the former client is not added to the list, and no entry appears twice', async () => {
  vi.useFakeTimers()
  let answerLate = () => {}
  const late = new Promise<void>((resolve) => (answerLate = resolve))
  fakeService({
    [path(1, 1)]: () => late.then(() => page([1, 2], 2)),
    [path(2, 1)]: page([10, 9], 11),
    [path(2, 2)]: page([9, 8], 12),
  })
  const id = ref(1)
  const list = effectScope().run(() => useActivityPages(() => id.value))!
  await vi.advanceTimersByTimeAsync(500)
  id.value = 2
  await vi.advanceTimersByTimeAsync(500)
  // The answer for client 1 arrives after client 2's request has become the newest, so it is
  // dropped.
  answerLate()
  await vi.advanceTimersByTimeAsync(0)
  expect(list.activities.value.map((one) => one.id)).toEqual([10, 9])
  // 11 entries make two pages, and page 2 is next.
  expect(list.hasMore.value).toBe(true)

  // Two calls within the pause lead to one request. Page 2 repeats entry 9, which is skipped. Its
  // total of 12 still means two pages, and the next would be 3.
  list.getClientActivity()
  list.getClientActivity()
  await vi.advanceTimersByTimeAsync(500)
  expect(list.activities.value.map((one) => one.id)).toEqual([10, 9, 8])
  expect(list.hasMore.value).toBe(false)
})

test('a list that can’t be loaded again keeps its entries', async () => {
  vi.useFakeTimers()
  fakeService({ [path(1, 1)]: page([2, 1], 2) })
  const list = effectScope().run(() => useActivityPages(() => 1))!
  await vi.advanceTimersByTimeAsync(500)
  const shown = () => list.activities.value.map(({ id }) => id)

  fakeService({ [path(1, 1)]: { status: 500 } })
  list.init()
  await vi.advanceTimersByTimeAsync(500)
  expect([shown(), list.failed.value]).toEqual([[2, 1], true])

  fakeService({ [path(1, 1)]: page([3, 2, 1], 3) })
  // The failed reload left the offset at 1, so this loads the first page again and replaces the
  // list instead of adding to it.
  list.getClientActivity()
  await vi.advanceTimersByTimeAsync(500)
  expect(shown()).toEqual([3, 2, 1])
})

/*
 * Runs useSignedInUser and useSharedLists together, as a frame does, for two simulated minutes
 * against a faked service. The tests vary only the reply to the products request and then look at
 * the calls sent or at the stores. Together they show that failures are retried within bounds and
 * that loaded lists reach the stores.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../tests/fakeService'
import { backup } from '@/core/database'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useProducts } from '@/store/products'
import { useSharedLists } from './useSharedLists'
import { useSignedInUser } from './useSignedInUser'

/**
 * No test emits getAssignableCategories, so the categories are requested only because the settings
 * of this gym enable employees.
 */
const user = { id: 1, account: { type: 'manager', gym: { id: 5, gymSettings: { employees: true } } } }
const lists = {
  products: [{ id: 8, name: 'Water', mandatory_products: [] }],
  most_usual_products: [],
  cash_registers: [],
}

/**
 * Runs the frame for two minutes, with these answers to the requests for products. Resolves with the calls that it
 * sent.
 */
async function runFrame(answerOf: (asked: number) => { status?: number; data?: unknown }) {
  vi.useFakeTimers()
  vi.spyOn(backup, 'setAll').mockResolvedValue()
  let asked = 0
  // Each fetch of the user gets its own copy, so nothing the stores change in one reply can show
  // up in the next.
  const sent = fakeService({
    'GET api/v2/user': () => ({ data: structuredClone({ user }) }),
    'GET api/v2/manager/products/list': () => answerOf(++asked),
    'GET api/v2/manager/categories/assignable': { data: { categories: [] } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const frame = {
    setup() {
      useSignedInUser({ leadsToOfflineCopy: true })
      useSharedLists()
    },
    render: () => null,
  }
  mount(frame, { global: { plugins: [router] } })
  // Goes second by second, so that replies settle and can set new timers before the clock moves
  // on.
  for (let second = 0; second < 120; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    await flushPromises()
  }
  return sent.map(({ call }) => call)
}

// A 403 is a refusal and is not repeated, while a 503 may be tried again, up to eight times in the
// two minutes.
it.each([
  [403, 1],
  [503, 8],
])('does not ask over and over for a list that always fails with %i', async (status, most) => {
  const calls = await runFrame(() => ({ status }))
  const timesOf = (name: string) => calls.filter((call) => call.includes(name)).length
  expect(timesOf('products')).toBeLessThanOrEqual(most)
  expect(timesOf('user')).toBeLessThanOrEqual(most + 1)
  expect(timesOf('categories')).toBe(1)
})

it('loads the products again after a failure at the start', async () => {
  // Only the first request fails; the products can be in the store only if a later one was sent
  // without anybody asking.
  await runFrame((asked) => (asked === 1 ? { status: 503 } : { data: lists }))
  expect(useProducts().globalProducts).toEqual(lists.products)
})

it('forgets the chosen cash register when it no longer exists', async () => {
  await runFrame(() => {
    // Chosen just before the reply arrives. That reply has no cash registers, so number 9 cannot
    // be found in it.
    useCashRegisterMovements().chosenCashRegister = 9
    return { data: lists }
  })
  expect(useCashRegisterMovements().chosenCashRegister).toBeNull()
})

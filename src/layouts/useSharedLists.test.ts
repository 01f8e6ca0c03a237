import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../tests/fakeService'
import { backup } from '@/core/database'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useProducts } from '@/store/products'
import { useSharedLists } from './useSharedLists'
import { useSignedInUser } from './useSignedInUser'

const user = { id: 1, account: { type: 'manager', gym: { id: 5, gymSettings: { employees: true } } } }
const lists = { products: [{ id: 8, name: 'Water' }], most_usual_products: [], cash_registers: [] }

/** A frame whose product list is answered as told, for two minutes. */
async function workWith(answerOf: (asked: number) => { status?: number; data?: unknown }) {
  vi.useFakeTimers()
  vi.spyOn(backup, 'setAll').mockResolvedValue()
  let asked = 0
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
  for (let second = 0; second < 120; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    await flushPromises()
  }
  return sent.map(({ call }) => call)
}

it.each([
  [403, 1],
  [503, 8],
])('a list that is always refused (%i) has nobody asked in a circle', async (status, most) => {
  const calls = await workWith(() => ({ status }))
  const timesOf = (name: string) => calls.filter((call) => call.includes(name)).length
  expect(timesOf('products')).toBeLessThanOrEqual(most)
  expect(timesOf('user')).toBeLessThanOrEqual(most + 1)
  expect(timesOf('categories')).toBe(1)
})

it('one failure at the start leaves no dialog without its products', async () => {
  await workWith((asked) => (asked === 1 ? { status: 503 } : { data: lists }))
  expect(useProducts().globalProducts).toEqual(lists.products)
})

it('a desk sells no longer into a register that is gone', async () => {
  await workWith(() => {
    useCashRegisterMovements().chosenCashRegister = 9
    return { data: lists }
  })
  expect(useCashRegisterMovements().chosenCashRegister).toBeNull()
})

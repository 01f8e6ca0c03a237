/*
 * Mounts the cash register page with a router and a fake service, and checks which register is
 * opened, where a movement is sent and when it is held back. The query given to `open` picks the
 * register; `add`, `enter` and `save` then make a movement, in this order. The service answers by
 * method and path, and `sent` collects the requests to look at afterwards. Promises are flushed
 * between the steps, because the page loads and draws itself asynchronously.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createMemoryHistory, createRouter } from 'vue-router'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import CashRegisterPage from './CashRegisterPage.vue'

/**
 * The Swedish locale writes a local date as 2026-01-05, the form this path takes. The default
 * register has no id, so its path contains the word "null".
 */
const callOf = (id: number | null) =>
  `GET api/v2/manager/warehouse/cash-registers/${id}/movements/${new Date().toLocaleDateString('sv')}`
async function open(query: string) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: CashRegisterPage }] })
  await router.push(query)
  const page = mount(CashRegisterPage, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  return page
}
const MOVE = 'POST api/v2/manager/warehouse/cash-registers/movements'
/**
 * Clicks the first button in the card around the current cash. It doesn't wait for the form;
 * `enter` does that before it looks for the amount.
 */
const add = (page: Awaited<ReturnType<typeof open>>) =>
  page.get('.current-cash').element.closest('.v-card')!.querySelector('button')!.click()
async function save() {
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
}
async function enter(text: string) {
  await flushPromises()
  const amount = document.querySelector<HTMLInputElement>('[name=amount]')!
  amount.value = text
  // Setting a value from code fires no event, so without this one the page wouldn't learn of the
  // amount.
  amount.dispatchEvent(new Event('input'))
  await flushPromises()
}

it('doesn’t move cash in the default register when the open one is deleted meanwhile', async () => {
  let cash_registers = [{ id: 5, name: 'Bar' }]
  const movements = () => ({ data: { cash_registers, cash_register_movements: [], last_movement: null } })
  // The default register gets an answer too, so a page that falls back to it goes on working, and
  // only the id in the request's body tells whether the cash went to the wrong place.
  const sent = fakeService({ [callOf(5)]: movements, [callOf(null)]: movements, [MOVE]: { status: 404 } })
  const page = await open('/?navigation=cash_register-5')

  add(page)
  await enter('50')
  // `movements` reads this variable at each request, so register 5 is missing from the next answer
  // while its form is still open.
  cash_registers = []
  bus.emit('initItems')
  await flushPromises()
  await save()
  expect(sent.find(({ call }) => call === MOVE)!.body).toMatchObject({ cash_register_id: 5, amount: 50 })
})

it('opens the default register at a link to one that is deleted', async () => {
  const last_movement = { id: 1, final_state: 115, created_at: '2026-01-05 10:00:00' }
  fakeService({
    [callOf(7)]: { status: 404 },
    [callOf(null)]: { data: { cash_registers: [], cash_register_movements: [], last_movement } },
  })
  const page = await open('/?navigation=cash_register-7')
  expect(page.get('[role=tab][aria-selected=true]').text()).toBe('Default cash register')
  expect(page.get('.current-cash').text()).toContain('115.00')
})

it('moves no cash after a colleague has, until that was read; a sale or one’s own movement stops nobody', async () => {
  const all = [{ id: 1, amount: 300, final_state: 300, movable_type: 'Order' as string | null, created_at: '' }]
  // Puts the newest movement first, where the answer takes its `last_movement` from.
  const book = (amount: number, movable_type: string | null = null) =>
    all.unshift({ id: all.length + 1, amount, final_state: 0, movable_type, created_at: '' })
  let release = () => {}
  let loading = Promise.resolve()
  const sent = fakeService({
    [callOf(null)]: async () => {
      await loading
      return { data: { cash_registers: [], cash_register_movements: [...all], last_movement: all[0] } }
    },
    [MOVE]({ body }) {
      book((body as { amount: number }).amount)
      // After one's own movement the next loading hangs until `release` is called, so the second
      // form is opened over the older list.
      loading = new Promise((resolve) => (release = resolve))
      return {}
    },
  })
  const moved = () => sent.filter(({ call }) => call === MOVE).length
  const page = await open('/')
  add(page)
  await enter('250')
  // A colleague takes out 250 by hand, which the page hasn't read yet. The first press therefore
  // sends nothing, and the second one, after the change was read, goes through.
  book(-250)
  await save()
  expect(moved()).toBe(0)
  await save()
  expect(moved()).toBe(1)

  add(page) // before the page has loaded again
  await enter('20')
  release()
  await flushPromises()
  // This sale comes after the page's last loading, yet it must not hold back the 20: two movements
  // are sent in all.
  book(9, 'Order')
  await save()
  expect(moved()).toBe(2)
})

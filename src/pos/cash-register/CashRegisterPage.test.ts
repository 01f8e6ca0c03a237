import { flushPromises, mount } from '@vue/test-utils'
import { createMemoryHistory, createRouter } from 'vue-router'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import CashRegisterPage from './CashRegisterPage.vue'

const MOVE = 'POST api/v2/manager/warehouse/cash-registers/movements'

it('doesn’t move cash in the default register when the open one is deleted meanwhile', async () => {
  let cash_registers = [{ id: 5, name: 'Bar' }]
  const movements = () => ({ data: { cash_registers, cash_register_movements: [], last_movement: null } })
  const callOf = (id: number | null) =>
    `GET api/v2/manager/warehouse/cash-registers/${id}/movements/${new Date().toLocaleDateString('sv')}`
  const sent = fakeService({ [callOf(5)]: movements, [callOf(null)]: movements, [MOVE]: { status: 404 } })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: CashRegisterPage }] })
  await router.push('/?navigation=cash_register-5')
  const page = mount(CashRegisterPage, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  page.get('.current-cash').element.closest('.v-card')!.querySelector('button')!.click()
  await flushPromises()
  const amount = document.querySelector<HTMLInputElement>('[name=amount]')!
  amount.value = '50'
  amount.dispatchEvent(new Event('input'))
  cash_registers = []
  bus.emit('initItems')
  await flushPromises()
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(sent.find(({ call }) => call === MOVE)!.body).toMatchObject({ cash_register_id: 5, amount: 50 })
})

/*
 * Checks that the total on the screen and the sum used elsewhere round a half cent the same way.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { formatMoney } from '@/core/formats'
import { totalOf } from '@/core/sums'
import { useRoot } from '@/store'
import type { SaleItem } from '@/store/client-tickets'
import SaleTotal from './SaleTotal.vue'

it.each(['cash', 'card_payment'])('rounds half a cent as the receipt does, paid by %s', (paymentMethod) => {
  useRoot().gymSettings = { cash_register_round_decimals: '2' }
  // 2.01 less 50 % is 1.005, which binary numbers store as slightly less. Plain rounding would
  // therefore give 1.00 instead of 1.01.
  const lines = [{ price: 2.01, count: 1, discount: 50 }] as SaleItem[]
  const total = mount(SaleTotal, { props: { lines, loading: false, paymentMethod } })
  expect(formatMoney(totalOf(lines))).toMatch(/^1\.01/)
  expect(total.text()).toContain('1.01')
})

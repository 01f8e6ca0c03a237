/*
 * Feeds small offers and sales to takeOffer and takeFromStock, then reads the outcome back from
 * the stores and from the bus.
 */
import { expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { bus } from '@/platform/bus'
import { currentLanguage, loadTexts } from '@/platform/texts'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useProducts, type Product } from '@/store/products'
import { takeFromStock, takeOffer } from './offer'

it('names the default cash register in the language to which somebody has changed since', async () => {
  takeOffer({ products: [], most_usual_products: [], cash_registers: [{ id: 9, name: 'Bar' }] })
  const names = computed(() => useCashRegisterMovements().globalCashRegisters.map(({ name }) => name))
  expect(names.value).toEqual(['Default cash register', 'Bar'])
  await loadTexts('cs')
  // The offer is not taken again after this, so the default name has to follow the language by
  // itself, while `Bar` stays as it came.
  currentLanguage.value = 'cs'
  expect(names.value).toEqual(['Výchozí pokladna', 'Bar'])
})

it('leaves as much in the stock as there is, without the errors of binary fractions', () => {
  useProducts().globalProducts = [{ id: 1, type: 'goods', sum: 5.3, stock_alarm: null } as Product]
  takeFromStock([{ id: 1, count: 0.4 }])
  // Plain subtraction would give 4.8999999999999995, which toBe tells apart from 4.9.
  expect(useProducts().globalProducts[0]!.sum).toBe(4.9)
})

it('takes what was sold out of the stock, and lets the navigation count once when it becomes scarce', () => {
  const water = { id: 1, type: 'goods', sum: 7, stock_alarm: 5 } as Product
  const entry = { id: 2, type: 'service', sum: 0, stock_alarm: 5 } as Product
  takeOffer({ products: [water, entry], most_usual_products: [water], cash_registers: [] })
  const count = vi.fn()
  bus.on('getSidebarInfo', count)
  const left = [1, 1, 2].map((sold) => {
    takeFromStock([
      { id: 1, count: sold },
      { id: 2, count: 1 },
    ])
    const { globalProducts, mostUsualProducts } = useProducts()
    return [...globalProducts, ...mostUsualProducts].map(({ sum }) => sum).concat(count.mock.calls.length)
  })
  // Each row holds the sums of water and entry, water again among the most usual products, and the
  // events so far. Reaching the alarm at 5 sends one, falling on to 3 sends no other. The service
  // stays at 0 although it is sold each time.
  expect(left).toEqual([
    [6, 0, 6, 0],
    [5, 0, 5, 1],
    [3, 0, 3, 1],
  ])
})

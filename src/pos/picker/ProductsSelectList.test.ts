/*
 * These tests mount the product picker with a faked store and service, and drive it as staff
 * would: by clicks, typed input and scanned codes. What they check is the text of the bill's
 * lines, the total, and the `selected` prop. The picker hands each change of the lines to its
 * parent, so `open` plays that parent and passes them back in. The tests cover the total for cash
 * and card, picks made before loading has finished, and input that can't be accepted.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { useRoot } from '@/store'
import { useProducts, type Product } from '@/store/products'
import type { SaleItem } from '@/store/client-tickets'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import ProductsSelectList from './ProductsSelectList.vue'

/**
 * `sum` is the stock, which a line shows as "3 pcs". Only Water gets an `identification`, so it is
 * the only one that a scan can find.
 */
const known = { type: 'goods', mandatory_products: [], category: null, identification: null, sum: 3 }
const products = [
  { ...known, id: 1, name: 'Water', name_formatted: 'Water', price: 1.22, identification: '8584001' },
  { ...known, id: 2, name: 'Čaj', name_formatted: 'Čaj', price: 2, category: 'Drinks' },
] as unknown as Product[]

beforeEach(() => {
  // With these settings a cash total of 2.44 is shown as 2.45.
  useRoot().gymSettings = { ean_quick_scan: 1, cash_register_round_decimals: '5', show_stock_status_during_sell: 1 }
  const store = useProducts()
  // While `lastSynchronizedProducts` is `null`, `usePicking` holds picks back. Any other value
  // lets them through at once.
  Object.assign(store, { globalProducts: products, mostUsualProducts: products, lastSynchronizedProducts: 'today' })
})

function open(props: Partial<InstanceType<typeof ProductsSelectList>['$props']> = {}) {
  // The update handler uses `picker` before it is assigned, which works because it runs only after
  // mounting. Without it, `selected` would stay empty and a second pick of Water would start again
  // at one piece.
  const picker = mount(ProductsSelectList, {
    attachTo: document.body,
    global: { stubs: ['router-link'] },
    props: {
      selected: [] as SaleItem[],
      'onUpdate:selected': (selected: SaleItem[]) => picker.setProps({ selected }),
      ...props,
    },
  })
  return picker
}
const rowsOf = (picker: ReturnType<typeof open>) => picker.findAll('.sale-line').map((row) => row.text())

it('sells by touch and by scanner, and rounds cash', async () => {
  const picker = open({ paymentMethod: 'cash' })
  // The click adds the first piece and the scan the second, so there is one line with 2 × 1.22 =
  // 2.44.
  await picker.get('.product-chip').trigger('click')
  await typeCode('8584001')
  expect(rowsOf(picker)).toEqual([expect.stringMatching(/3 pcs.*Water.*1\.22.*2\.44/)])
  expect(picker.get('.sale-total').text()).toContain('~2.45')
  expect(picker.get('[role=status].scan-card').text()).toBe('Last product added - Water')

  // No product has this code, so the scan goes on to the check-in and to a reload of the offer
  // before it gives up. The bill stays as it is.
  await typeCode('8584999')
  expect(picker.get('[role=status].scan-card').text()).toBe('Could not find the corresponding product')
  await picker.setProps({ paymentMethod: 'card_payment' })
  expect(picker.get('.sale-total').text()).toContain('2.44')
})

it('adds what was picked before the discounts and the account’s lines had loaded, at the right price', async () => {
  // Replaced by the promise's `resolve` as soon as the picker asks for the discounts. Until then,
  // calling it does nothing.
  let answer: (reply: Reply) => void = () => {}
  fakeService({
    'GET api/v2/manager/clients/7/discounts/product': () => new Promise<Reply>((resolve) => (answer = resolve)),
  })
  const picker = open({ clientId: 7, loadingClientProducts: true })
  await flushPromises()
  await typeCode('8584001')
  for (const chip of picker.findAll('.product-chip')) await chip.trigger('click')
  answer({
    data: {
      client_discounts: [{ sellable_id: 2, discount_percent: 50 }],
      global_discounts: [{ discount_percent: 10 }],
    },
  })
  await flushPromises()
  // The discounts are here, but the account's lines are still loading, so the three picks keep
  // waiting.
  expect(rowsOf(picker)).toEqual([])

  const former = {
    id: 2,
    name: 'Čaj',
    price: 2,
    count: 1,
    discount: 0,
    type: 'goods',
    sum: 0,
    dotypos_foreign_id: null,
  }
  await picker.setProps({ loadingClientProducts: false, selected: [former] as SaleItem[] })
  await flushPromises()
  // The waiting picks were Water by scan, then Water and Čaj by click. Čaj joins the account's
  // line, which grows from 1 to 2 and keeps its discount of 0 despite the client's 50 %. Water is
  // new, so it gets the general 10 %.
  expect(picker.props('selected').map(({ id, count, discount }) => [id, count, discount])).toEqual([
    [2, 2, 0],
    [1, 2, 10],
  ])
})

it('lets only those who may change prices edit one, also while the count is empty', async () => {
  const picker = open({ selected: [{ ...products[0]!, count: 1, discount: 0 }] as SaleItem[] })
  await picker.get('input[aria-label="Count"]').setValue('')
  expect(picker.findAll('input[aria-label="Price"]')).toHaveLength(0)
  // The emptied count is what blocks the button: with a count of 1, the same button removes a line
  // in the tests below.
  expect(picker.get('[aria-label="Delete"]').attributes('aria-disabled')).toBe('true')
  await picker.get('input[aria-label="Count"]').trigger('focusout')
  expect(picker.props('selected')[0]!.count).toBe(1)
  await picker.setProps({ changeablePrice: true })
  // A decimal comma is accepted: "3,5" becomes 3.50.
  await picker.get('input[aria-label="Price"]').setValue('3,5')
  expect(rowsOf(picker)[0]).toContain('3.50')
})

it('keeps a typed count that can’t be read, and marks it as wrong', async () => {
  const picker = open({ selected: [{ ...products[0]!, count: 1, discount: 0 }] as SaleItem[] })
  const count = picker.get<HTMLInputElement>('input[aria-label="Count"]')
  await count.setValue('1o')
  await count.trigger('focusout')
  // The text stays for staff to correct, whereas an emptied count goes back to 1 on leaving the
  // field.
  expect([count.element.value, count.attributes('aria-invalid')]).toEqual(['1o', 'true'])
})

it.each(['Delete', 'One less'])('a double click on "%s" removes only one line', async (name) => {
  vi.useFakeTimers()
  const picker = open({ selected: products.map((one) => ({ ...one, count: 1, discount: 0 })) as SaleItem[] })
  // Looked up once, so that both clicks go to the same element, even after its line has gone. With
  // a count of 1, "One less" removes the line just as "Delete" does.
  const button = picker.get(`[aria-label="${name}"]`)
  await nextTick() // from now on the list notices that a line has moved
  await button.trigger('click')
  await vi.advanceTimersByTimeAsync(100)
  await button.trigger('click')
  expect(rowsOf(picker)).toEqual([expect.stringContaining('Čaj')])
})

it('keeps a refused discount in its line when the line above is removed', async () => {
  // Two of the three lines share the id 1, so an id alone can't tell which line a refused text
  // belongs to.
  const line = { name: 'Water', price: 2, count: 1, discount: 0, type: 'goods', sum: 0, dotypos_foreign_id: null }
  const picker = open({ selected: [2, 1, 1].map((id, at) => ({ ...line, id, price: at })) as SaleItem[] })
  const discounts = () => picker.findAll<HTMLInputElement>('.sale-line-discount input')
  const typed = () => discounts().map(({ element }) => [element.value, element.getAttribute('aria-invalid')])
  // 105 percent is refused, so it exists only as text in the field and not in `selected`. It has
  // to move up with its line when the first one is removed.
  await discounts()[2]!.setValue('105')
  await discounts()[1]!.setValue('10')
  await picker.get('.sale-line [aria-label="Delete"]').trigger('click')
  expect(typed()).toEqual([
    ['10', 'false'],
    ['105', 'true'],
  ])
})

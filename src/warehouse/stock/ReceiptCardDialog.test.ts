/*
 * Mounts the dialog of a receipt card against a fake service, to check the prices that it saves
 * and what it tells about a scanned product. The first test edits a stored card, the others begin
 * a new one and scan a barcode. Submitting the form sends the request whose body is compared, and
 * messages are caught on the bus.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { VSelect } from 'vuetify/components'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import type { Product } from '@/store/products'
import type { ReceiptCard } from '@/store/receipt-cards'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import ReceiptCardDialog from './ReceiptCardDialog.vue'

const SAVE = 'PUT api/v2/owner/warehouse/receipt-cards/3'
/**
 * A line of a card: the product's own fields, with the count and price of this delivery in
 * `pivot`. The stock `sum` can differ between two loads without the line having been corrected.
 */
const line = (id: number, purchase_price: number, sum = 5) => ({
  ...{ id, name: `Product ${id}`, quantity: null, dotypos_unit: null, tax: 20, sum },
  pivot: { count: 2, purchase_price },
})
const card = (...products: object[]) =>
  ({
    ...{ id: 3, code: 'P3', processed_by: 'Zuzana', supplier_id: null, supplier: null, billing_date: '2026-12-24' },
    ...{ invoice_id: null, note: null, products },
  }) as ReceiptCard

it('corrects a price without undoing what a colleague has corrected in another line meanwhile', async () => {
  const sent = fakeService({ [SAVE]: {} })
  const dialog = mount(ReceiptCardDialog, {
    props: { modelValue: true, card: card(line(1, 3), line(2, 4)), suppliers: [], products: [] },
    global: { stubs: ['router-link'] },
    attachTo: document.body,
  })
  await flushPromises()
  // Takes the first match, which is the price of product 1.
  const price = document.querySelector<HTMLInputElement>('[aria-label="Purchase price (Unit quantity)"]')!
  price.value = '3,5'
  price.dispatchEvent(new Event('input'))
  // The newer card still has 3 for the first line, so the typed 3.5 has to stay. The second line
  // wasn't touched here and has to follow from 4 to 4.2. The changed sums must not count as
  // corrections.
  await dialog.setProps({ card: card(line(1, 3, 4), line(2, 4.2, 4)) })
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  const { products } = sent[0]!.body as ReceiptCard
  expect(products.map(({ pivot }) => Number(pivot.purchase_price))).toEqual([3.5, 4.2])
})

it('adds VAT to prices that were typed without it', async () => {
  useSession().setUser({ id: 1, name: 'Zuzana' } as User)
  useRoot().gymSettings = { tax_payer: 1 }
  const sent = fakeService({ 'POST api/v2/owner/warehouse/receipt-cards': {} })
  // The barcode lets the scan below put this product on the card, and its price of 10 is the one
  // that VAT is added to.
  const water = { ...line(1, 10), identification: '2000012340000', price: 10 } as unknown as Product
  const dialog = mount(ReceiptCardDialog, {
    props: { modelValue: true, suppliers: [], products: [water] },
    global: { stubs: ['router-link'] },
    attachTo: document.body,
  })
  await flushPromises()
  await typeCode('2000012340000')
  const kind = dialog.findAllComponents(VSelect).find((select) => select.props('label') === 'Price')!
  // Switches the price to one without VAT. With a rate of 20, 10 becomes 10 × 1.2 = 12.00 in the
  // request.
  kind.vm.$emit('update:modelValue', true)
  await flushPromises()
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(sent[0]!.body).toMatchObject({ products: [{ pivot: { purchase_price: '12.00' } }] })
})

it('doesn’t call a scanned product unknown while the products are loading', async () => {
  fakeService({ 'POST api/v2/manager/clients/uuid/check': { status: 404 } })
  // Warnings and errors go into one list, so the check at the end covers their order and that
  // neither event told anything more.
  const told: string[] = []
  bus.on('notifyActionWarning', (messages) => told.push(String(messages)))
  bus.on('notifyActionError', (messages) => told.push(String(messages)))
  // `products` is left out, which stands for a list that is still loading. An empty list means
  // that it has loaded, so the same code gets another answer after `setProps`.
  const dialog = mount(ReceiptCardDialog, {
    props: { modelValue: true, suppliers: [] },
    global: { stubs: ['router-link'] },
    attachTo: document.body,
  })
  await flushPromises()
  await typeCode('2000012340000')
  await flushPromises()
  await dialog.setProps({ products: [] }) // a new gym has none yet
  await typeCode('2000012340000')
  await flushPromises()
  expect(told).toEqual(['Loading...', 'Could not find the corresponding product'])
})

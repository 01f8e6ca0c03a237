/*
 * Mounts the product dialog against a fake service and checks the body that a submitted form
 * sends. `open` mounts it and returns helpers that type, change the type, load the latest product
 * again and save. The tests follow one path: props fill the form, typed text changes it, and
 * `save` gives the body of the last request. The rules of `newProduct`, `quantityOf` and `bodyOf`
 * show in these bodies.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { VSelect } from 'vuetify/components'
import type { Product } from '@/store/products'
import { fakeService } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import ProductDialog from './ProductDialog.vue'
import { newProduct } from './productForm'

/**
 * A stored product in the mixed shapes that the tests need: numbers, nulls and flags as 0 or 1.
 * The cast goes through `unknown` because the literal doesn't have to match `Product`.
 */
const water = {
  ...{ id: 7, name: 'Water', type: 'goods', category: 'Drinks', dotypos_unit: 'Milliliter', quantity: 500 },
  ...{ price: 1.2, price_without_vat: 1, tax: 20, identification: null, stock_alarm: 4, note: null, sum: 12 },
  ...{ products: [{ id: 17, name: 'Deposit' }], not_sellable_separately: 0, sync_dotypos: 1, purchase_price: null },
  dotypos_foreign_id: null,
} as unknown as Product

/**
 * Mounts the dialog in the document, since the helpers look for fields there and not in the
 * wrapper. The caller's props decide the case: `product` edits a stored one, `latest` alone begins
 * a new one.
 */
async function open(props: object) {
  const sent = fakeService({ 'PUT api/v2/owner/products/7': {}, 'POST api/v2/owner/products': {} })
  const dialog = mount(ProductDialog, { props: { modelValue: true, ...props }, attachTo: document.body })
  await flushPromises()
  return {
    field: (name: string) => document.querySelector<HTMLInputElement>(`[name=${name}]`),
    async type(name: string, text: string) {
      const field = document.querySelector<HTMLInputElement>(`[name=${name}]`)!
      field.value = text
      field.dispatchEvent(new Event('input'))
      await flushPromises()
    },
    async become(type: string) {
      // Emits the select's own event instead of clicking through its menu. The type has to remain
      // the first select of the dialog for this to work.
      dialog.findAllComponents(VSelect)[0]!.vm.$emit('update:modelValue', type)
      await flushPromises()
    },
    async reload(latest: Product) {
      await dialog.setProps({ latest })
    },
    // Gives `undefined` when nothing was sent, which is how the tests see that the form has held a
    // save back.
    async save() {
      document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
      await flushPromises()
      return sent.at(-1)?.body
    },
  }
}

it('sends what was typed, and the connected products by their ids although no list offers them', async () => {
  const { type, save } = await open({ product: water })
  // The alarm of 4 pieces at 500 ml makes 2000, and the stock of 12 pieces makes 6000 ml.
  expect(document.body.textContent).toContain('4 x 500 (2000)')
  expect(document.body.textContent).toContain('(6000 ml)')
  await type('price', '12,50')
  await type('quantity', '0,5')
  await type('stock_alarm', '0')
  // The price is sent as a number's text, while the quantity keeps its decimal comma. An alarm of
  // 0 becomes null, and goods send an empty text for `not_sellable_separately`.
  expect(await save()).toMatchObject({
    ...{ name: 'Water', price: '12.5', quantity: '0,5', stock_alarm: null, products: [17], purchase_price: null },
    ...{ not_sellable_separately: '', sync_dotypos: 1 },
  })
})

// The third case has a latest product whose rate is null. It stays null, since the fallback of 0
// is for having no latest product at all.
it.each([
  [undefined, { tax: 0, category: '', sync_dotypos: 0 }],
  [water, { tax: 20, category: 'Drinks', sync_dotypos: 1 }],
  [{ ...water, tax: null }, { tax: null }],
])('begins a new product with the category, VAT rate and synchronisation of the latest one', (latest, takenOver) =>
  expect(newProduct(latest)).toMatchObject({ name: '', type: 'goods', products: [], ...takenOver }),
)

it('keeps the VAT rate that somebody has seen when the list loads again', async () => {
  const { type, reload, save } = await open({ latest: water })
  await type('name', 'Bread')
  await reload({ ...water, tax: 5 })
  expect(await save(), 'it has no price').toBeUndefined()
  await type('price', '2')
  expect(await save()).toMatchObject({ name: 'Bread', tax: 20 })
})

it('takes over the VAT rate of a list that loads while somebody types, and waits for it', async () => {
  const { type, reload, save } = await open({ latest: null })
  await type('name', 'Bread')
  await type('price', '2')
  expect(await save()).toBeUndefined()
  // A rate of 0 counts as taken over, so the second list with 5 and "Food" changes nothing.
  await reload({ ...water, tax: 0 })
  await reload({ ...water, tax: 5, category: 'Food' })
  expect(await save()).toMatchObject({ name: 'Bread', price: '2', tax: 0, category: 'Drinks' })
})

it('keeps a VAT rate that was typed before the list has loaded, also 0', async () => {
  const { type, reload, save } = await open({ latest: null })
  // The rate is emptied before 0 is typed, so the 0 is a change by hand. The category wasn't
  // touched and still comes from the list.
  for (const [field, text] of Object.entries({ name: 'Bread', price: '2', tax: '' })) await type(field, text)
  await type('tax', '0')
  await reload(water)
  expect(await save()).toMatchObject({ tax: 0, category: 'Drinks' })
})

it('an ingredient can be sold separately again after it had another type', async () => {
  const whey = { ...water, type: 'ingredient', not_sellable_separately: 1 }
  const { field, become, save } = await open({ product: whey })
  expect(field('not_sellable_separately')!.checked).toBe(true)
  await become('goods')
  expect(field('not_sellable_separately')).toBeNull()
  await become('ingredient')
  expect(field('purchase_price')).toBeNull()
  // The mark was 1 at first. The way through "goods" has set it back to 0, and an ingredient sends
  // what the form holds.
  expect(await save()).toMatchObject({ type: 'ingredient', not_sellable_separately: 0 })
})

it('takes a scanned barcode wherever the focus is', async () => {
  const { field, save } = await open({ product: water })
  await typeCode('2000012340000')
  expect(field('identification')!.value).toBe('2000012340000')
  expect(await save()).toMatchObject({ identification: '2000012340000' })
})

it('sends a stored unit quantity as it is, since "1,250" may mean 1.25 and not 1250', async () => {
  const { type, save } = await open({ product: { ...water, dotypos_unit: 'Liter', quantity: '1,250' } })
  // The text is read as 1.25 for display, so 4 pieces make 5. It equals the stored text, so
  // `quantityOf` leaves it alone.
  expect(document.body.textContent).toContain('4 x 1.25 (5)')
  await type('name', 'Still water')
  expect(await save()).toMatchObject({ name: 'Still water', quantity: '1,250' })
})

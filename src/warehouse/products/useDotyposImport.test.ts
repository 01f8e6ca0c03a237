/*
 * Runs the import of Dotypos products without its dialog, against a fake service that answers page
 * by page. `open` opens the dialog's ref, which loads page 1, and the tests then change choices,
 * turn pages or synchronise. They compare the bodies of the requests in their order, which shows
 * the page that was asked for and what was sent for a product.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { effectScope, ref } from 'vue'
import { useProducts, type Product } from '@/store/products'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { useDotyposImport } from './useDotyposImport'

const product = (id: number, externalId: string | null = null) => ({ id, name: `#${id}`, externalId, stockUnit: 'x' })
/**
 * The page numbers are texts here, and the composable turns them into numbers.
 */
const page = (...data: object[]) => ({
  data: { products: { firstPage: '1', nextPage: '2', lastPage: '3', data }, etag: 'e1' },
})

async function open(answer: (page: number) => Reply) {
  const sent = fakeService({
    'POST api/v2/owner/products/dotypos/synchronize/prepare': ({ body }) => answer((body as { page: number }).page),
    'POST api/v2/owner/products/dotypos/synchronize': {},
  })
  // The composable watches for a change of this ref, so it has to begin closed and open
  // afterwards. The scope holds its watchers, as there is no component.
  const dialog = ref(false)
  const shown = effectScope().run(() => useDotyposImport(dialog))!
  dialog.value = true
  await flushPromises()
  return { shown, asked: () => sent.map(({ body }) => body) }
}

it('sends the whole page with what was chosen for each product, and goes back to the first page', async () => {
  const { shown, asked } = await open(() => page(product(1), product(2), product(3, '7')))
  // Product 3 has an `externalId` already, so it begins as not chosen.
  expect(shown.choices.value.map(({ isChosen }) => isChosen)).toEqual([true, true, false])
  Object.assign(shown.choices.value[0]!, { type: 'service', link: 5 })
  shown.choices.value[1]!.isChosen = false
  await shown.synchronizing.run()
  await flushPromises()
  // What is sent for a product that nobody has changed. Without `synchronize` it is still part of
  // the page.
  const made = { selectedSync: null, internalType: 'goods' }
  expect(asked()).toEqual([
    { page: 1 },
    {
      products: [
        { ...product(1), selectedSync: 5, internalType: 'service', synchronize: true },
        { ...product(2), ...made },
        { ...product(3, '7'), ...made },
      ],
      etag: 'e1',
    },
    { page: 1 },
  ])
  // It was switched off before. Synchronising empties the choices, so the reloaded page begins
  // with the defaults.
  expect(shown.choices.value[1]!.isChosen).toBe(true)
})

it('keeps the page and what was chosen there when the next one fails', async () => {
  const { shown, asked } = await open((number) => (number === 1 ? page(product(1)) : { status: 422 }))
  shown.choices.value[0]!.isChosen = false
  shown.turn(1)
  await flushPromises()
  expect([shown.page.data!.number, shown.choices.value[0]!.isChosen]).toEqual([1, false])
  // The failure has set the wanted page back, and turning counts from the page that is shown: 1 +
  // 1 asks for page 2 again.
  shown.turn(1)
  await flushPromises()
  expect(asked()).toEqual([{ page: 1 }, { page: 2 }, { page: 2 }])
})

it('asks for the first page after an answer without products', async () => {
  const { shown, asked } = await open(() => ({ data: { products: null, etag: null } }))
  // An answer without products counts as page 0, so turning by 1 leads to page 1.
  expect([shown.choices.value, shown.page.data!.number, shown.page.data!.last]).toEqual([[], 0, 1])
  shown.turn(1)
  await flushPromises()
  expect(asked()).toEqual([{ page: 1 }, { page: 1 }])
})

it('links only products that the point of sale does not have yet, and no memberships', async () => {
  useProducts().globalProducts = [
    { id: 1, dotypos_foreign_id: null, type: 'goods' },
    { id: 2, dotypos_foreign_id: '72', type: 'goods' },
    { id: -3, dotypos_foreign_id: null, type: 'ticket' },
  ] as Product[]
  const { shown } = await open(() => page())
  expect(shown.linkable.value.map(({ id }) => id)).toEqual([1])
})

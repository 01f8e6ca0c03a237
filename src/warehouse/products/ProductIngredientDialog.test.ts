/*
 * Checks that the dialog for a product's ingredients saves the whole composition without losing
 * what it can't show or what others have changed. `open` mounts it with a composition, and its
 * helpers press buttons and pass in a newer one. The tests then compare the request's body, or
 * find that none was sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Product } from '@/store/products'
import { fakeService } from '../../../tests/fakeService'
import ProductIngredientDialog from './ProductIngredientDialog.vue'

const SAVE = 'PUT api/v2/owner/products/4/ingredients'
const milk = {
  id: 8,
  name: 'Milk',
  name_formatted: 'Milk',
  type: 'ingredient',
  quantity: 1000,
  dotypos_unit: 'Milliliter',
}
/**
 * The amount is a share of a piece: 0.2 of a milk that holds 1000 ml is shown as 200 ml.
 */
const line = (ingredient_product_id: number, unit_amount: number | string) => ({
  product_id: 4,
  ingredient_product_id,
  unit_amount,
})

async function open(...ingredients: object[]) {
  const sent = fakeService({ [SAVE]: {} })
  const latte = (composition: object[]) => ({ id: 4, name: 'Latte', ingredients: composition }) as Product
  const dialog = mount(ProductIngredientDialog, {
    props: {
      modelValue: true,
      product: latte(ingredients),
      assignable: [milk] as Product[],
    },
    global: { stubs: ['router-link'] },
    attachTo: document.body,
  })
  await flushPromises()
  const press = async (name: string) => {
    // Buttons with an icon have no text to go by, so the `aria-label` comes first and the text is
    // the fallback.
    const named = (button: Element) => (button.getAttribute('aria-label') ?? button.textContent)?.trim() === name
    ;[...document.querySelectorAll<HTMLElement>('button')].find(named)!.click()
    await flushPromises()
  }
  const amount = document.querySelector<HTMLInputElement>('.ingredients input')
  const reload = (...composition: object[]) => dialog.setProps({ product: latte(composition) })
  return { sent, press, amount, reload }
}

it('keeps the ingredients that no list offers, with what else the service knows of them', async () => {
  // Product 9 isn't among the assignable ones, and `id` is a field that `line` doesn't make. Both
  // have to come back unchanged.
  const hidden = { ...line(9, 2), id: 77 }
  const { sent, press, amount } = await open(hidden, line(8, 0.1))
  amount!.value = '0,2'
  amount!.dispatchEvent(new Event('input'))
  await flushPromises()
  expect(document.querySelector('.ingredients')!.textContent).toContain('200 ml')
  await press('Save')
  expect(sent[0]!.body).toEqual({ ingredients: [hidden, line(8, 0.2)] })
})

it('saves no composition without ingredients', async () => {
  const { sent, press } = await open(line(8, 0.1))
  await press('Delete')
  expect(document.querySelectorAll('.ingredients li')).toHaveLength(0)
  await press('Save')
  expect(sent).toEqual([])
})

// The colleague has set 9 from 2 to 3, removed 10 and added 11. None of these differs between what
// was known and what is here, so the stored state wins, as in `withOwnChanges`. Only the milk was
// changed here, to 0.2 or to nothing.
it.each([
  ['0,2', [line(8, 0.2), line(9, 3), line(11, 5)]],
  [undefined, [line(9, 3), line(11, 5)]],
])('keeps a colleague’s changes of the other ingredients when the milk becomes %j', async (milk, ingredients) => {
  const { sent, press, amount, reload } = await open(line(8, 0.1), line(9, 2), line(10, 1))
  if (milk) {
    amount!.value = milk
    amount!.dispatchEvent(new Event('input'))
  } else await press('Delete')
  await reload(line(8, 0.1), line(9, 3), line(11, 5))
  await press('Save')
  expect(sent[0]!.body).toEqual({ ingredients })
})

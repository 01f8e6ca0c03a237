/*
 * Types into the search of the product tabs and compares the names that remain.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Product } from '@/store/products'
import ProductTabs from './ProductTabs.vue'

const products = ['Proteínová tyčinka', 'Minerálna voda', 'Iontový nápoj'].map((name, id) => ({ id, name }) as Product)

// Nothing typed offers all. Missing accents and swapped letters still find a product, also in two
// words at once, while an unrelated word finds none.
it.each([
  ['', ['Proteínová tyčinka', 'Minerálna voda', 'Iontový nápoj']],
  ['napoj', ['Iontový nápoj']],
  ['protienova', ['Proteínová tyčinka']],
  ['minerlana vdoa', ['Minerálna voda']],
  ['kruasan', []],
])('offers for "%s" %j', async (typed, names) => {
  const tabs = mount(ProductTabs, { props: { products, loading: false } })
  await tabs.get('input').setValue(typed)
  expect(tabs.findAll('[role=tab]').map((tab) => tab.text())).toEqual(names)
})

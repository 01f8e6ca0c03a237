import { h, type FunctionalComponent } from 'vue'
import { textColorClassByBg } from '@/core/colors'
import type { Category } from '@/store/categories'

type Categories = Pick<Category, 'name' | 'hex_color'>[]

/** The same without a component, for long lists: `<component :is="drawCategories(client.categories)" />`. */
export function drawCategories(categories: Categories) {
  const [first, ...others] = categories
  if (!first) return null
  const names = categories.map(({ name }) => name).join(', ')
  return h(
    'span',
    {
      // Without a colour the chip is light grey, and its text stays dark.
      class: ['category-chip', first.hex_color && textColorClassByBg(first.hex_color)],
      style: { background: first.hex_color },
      'data-tip': others.length ? names : undefined,
    },
    others.length ? `${first.name}\u00a0+${others.length}` : first.name,
  )
}

/** A client's first category, and how many more there are. */
const CategoriesWrapper: FunctionalComponent<{ categories: Categories }> = ({ categories }) =>
  drawCategories(categories)
CategoriesWrapper.props = ['categories']

export default CategoriesWrapper

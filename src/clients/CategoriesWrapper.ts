import { h, type FunctionalComponent } from 'vue'
import { textColorClassByBg } from '@/core/colors'
import type { Category } from '@/store/categories'

/** A client's first category, and how many more there are. It draws itself, since it stands in every row. */
const CategoriesWrapper: FunctionalComponent<{ categories: Pick<Category, 'name' | 'hex_color'>[] }> = ({
  categories,
}) => {
  const [first, ...others] = categories
  if (!first) return null
  const names = categories.map(({ name }) => name).join(', ')
  return h(
    'span',
    {
      class: ['category-chip', textColorClassByBg(first.hex_color)],
      style: { background: first.hex_color },
      'data-tip': others.length ? names : undefined,
    },
    others.length ? `${first.name}\u00a0+${others.length}` : first.name,
  )
}
CategoriesWrapper.props = ['categories']

export default CategoriesWrapper

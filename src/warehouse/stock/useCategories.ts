import { computed, shallowRef } from 'vue'
import type { CountableProduct } from '@/store/stocktaking'

/** Products without a category form a category with an empty name. */
const nameOf = (category: string | null) => category ?? ''

/** Which categories of a stocktaking are shown. At first all are, and so is one that is added later. */
export function useCategories(categories: () => (string | null)[]) {
  const all = computed(() => categories().map(nameOf))
  const leftOut = shallowRef<string[]>([])
  const chosen = computed(() => all.value.filter((name) => !leftOut.value.includes(name)))
  const choose = (names: string[]) => void (leftOut.value = all.value.filter((name) => !names.includes(name)))

  return {
    get all() {
      return all.value
    },
    get chosen() {
      return chosen.value
    },
    choose,
    /** Shows only products without a category, so that staff can choose from there. The next press shows all again. */
    toggle: () => choose(chosen.value.length > 1 ? [''] : all.value),
    isShown: ({ category }: CountableProduct) => !leftOut.value.includes(nameOf(category)),
  }
}

export type Categories = ReturnType<typeof useCategories>

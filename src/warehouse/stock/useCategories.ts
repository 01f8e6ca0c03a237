import { computed, shallowRef } from 'vue'
import type { CountableProduct } from '@/store/stocktaking'

/** Products without a category are in one without a name. */
const named = (category: string | null) => category ?? ''

/** Narrows a sheet to some categories. At first it is all of them, and one that comes later is among them. */
export function useCategories(categories: () => (string | null)[]) {
  const all = computed(() => categories().map(named))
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
    /** Leaves only what has no category, to start from; the next press brings all back. */
    toggle: () => choose(chosen.value.length > 1 ? [''] : all.value),
    isShown: ({ category }: CountableProduct) => !leftOut.value.includes(named(category)),
  }
}

export type Categories = ReturnType<typeof useCategories>

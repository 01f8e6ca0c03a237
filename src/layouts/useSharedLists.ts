import { ref, watch } from 'vue'
import { isDrawn } from '@/core/drawn'
import { useLoad } from '@/core/load'
import { takeOffer } from '@/core/offer'
import { useSwitches } from '@/core/switches'
import { useBus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useCategories } from '@/store/categories'
import { useProducts } from '@/store/products'

/** Loads what the sale and client dialogs of every screen offer: products, cash registers and client categories. */
export function useSharedLists() {
  const root = useRoot()
  const switches = useSwitches()
  const gymId = () => (isDrawn.value ? root.myGym?.id : undefined)

  const lists = useLoad(async () => (await useProducts().getProductsList()).data, { question: gymId })
  useBus('getProductsList', lists.load)
  watch(
    () => lists.data,
    (data) => data && takeOffer(data), // the store itself forgets the products of another gym
  )

  const areCategoriesWanted = ref(false)
  const categories = useLoad(() => useCategories().getAssignableCategories(), {
    question: () => (switches.enableEmployees || areCategoriesWanted.value ? gymId() : undefined),
  })
  useBus('getAssignableCategories', () => {
    areCategoriesWanted.value = true
    categories.load()
  })
}

import { watch } from 'vue'
import { useBus } from '@/core/bus'
import { formatDateTime } from '@/core/formats'
import { useSwitches } from '@/core/switches'
import { t } from '@/core/texts'
import { useRoot } from '@/store'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useCategories } from '@/store/categories'
import { useProducts } from '@/store/products'

/** Loads what the sale and client dialogs of every screen offer: products, cash registers and client categories. */
export function useSharedLists() {
  const root = useRoot()
  const switches = useSwitches()

  async function loadProducts() {
    const store = useProducts()
    const gymId = root.myGym?.id
    const answer = await store.getProductsList().catch(() => undefined)
    if (!answer || root.myGym?.id !== gymId) return // the older lists stay
    const { products, most_usual_products, cash_registers } = answer.data
    useCashRegisterMovements().globalCashRegisters = [{ id: null, name: t('default_cash_register') }, ...cash_registers]
    store.globalProducts = products
    store.mostUsualProducts = most_usual_products
    store.lastSynchronizedProducts = formatDateTime(new Date())
  }

  const loadCategories = () =>
    useCategories()
      .getAssignableCategories()
      .catch(() => {})

  useBus('getProductsList', loadProducts)
  useBus('getAssignableCategories', loadCategories)
  // Anew whenever the signed-in user was fetched: the gym may be another one.
  watch(
    () => root.myGym,
    (gym) => {
      if (!gym) return
      loadProducts()
      if (switches.enableEmployees) loadCategories()
    },
    { immediate: true },
  )
}

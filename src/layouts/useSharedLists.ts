import { ref, watch } from 'vue'
import { useBus } from '@/core/bus'
import { isDrawn } from '@/core/drawn'
import { formatDateTime } from '@/core/formats'
import { useLoad } from '@/core/load'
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
  const gymId = () => (isDrawn.value ? root.myGym?.id : undefined)

  const lists = useLoad(async () => (await useProducts().getProductsList()).data, { question: gymId })
  useBus('getProductsList', lists.load)
  watch(
    () => lists.data,
    (data) => {
      if (!data) return // those of another gym are gone by themselves
      const store = useProducts()
      const registers = [{ id: null, name: t('default_cash_register') }, ...data.cash_registers]
      const till = useCashRegisterMovements()
      till.globalCashRegisters = registers
      // One that is gone would have every cash sale of this desk refused.
      if (!registers.some(({ id }) => id === till.chosenCashRegister)) till.chosenCashRegister = null
      store.globalProducts = data.products
      store.mostUsualProducts = data.most_usual_products
      store.lastSynchronizedProducts = formatDateTime(new Date())
    },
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

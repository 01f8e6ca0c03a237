import { t } from '@/platform/texts'
import { useRoot } from '@/store'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useProducts } from '@/store/products'
import { formatDateTime } from './formats'

type Offer = Awaited<ReturnType<ReturnType<typeof useProducts>['getProductsList']>>['data']

/** Stores what every sale offers: the products with their prices, and the cash registers. */
export function takeOffer({ products, most_usual_products, cash_registers }: Offer) {
  const till = useCashRegisterMovements()
  const standard = {
    id: null,
    get name() {
      return t('default_cash_register') // the language may change later
    },
  }
  till.globalCashRegisters = [standard, ...cash_registers]
  // With a cash register that was removed, the service would refuse every cash sale of this desk.
  if (!till.globalCashRegisters.some(({ id }) => id === till.chosenCashRegister)) till.chosenCashRegister = null
  Object.assign(useProducts(), {
    globalProducts: products,
    mostUsualProducts: most_usual_products,
    lastSynchronizedProducts: formatDateTime(new Date()),
  })
}

/** Loads the products again, for their current prices. */
export async function reloadOffer() {
  const root = useRoot()
  const gymId = root.myGym?.id
  const { data } = await useProducts().getProductsList()
  if (root.myGym?.id === gymId) takeOffer(data)
}

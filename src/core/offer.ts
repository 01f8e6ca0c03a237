import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useRoot } from '@/store'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { formatDateTime, roundTo } from './formats'
import { countOf } from './sums'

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

/**
 * Takes what was sold out of the shown stock, so that the products needn't be loaded after each sale. The navigation
 * counts anew once a product has become scarce.
 */
export function takeFromStock(lines: Pick<SaleItem, 'id' | 'count'>[]) {
  const store = useProducts()
  let isScarce = false
  const withoutSold = (product: Product) => {
    const sold = lines.filter(({ id }) => id === product.id).reduce((sum, line) => sum + countOf(line), 0)
    if (!sold || product.type !== 'goods') return product
    const left = roundTo(product.sum - sold, 1000)
    isScarce ||= product.stock_alarm !== null && left <= product.stock_alarm && product.sum > product.stock_alarm
    return { ...product, sum: left }
  }
  store.globalProducts = store.globalProducts.map(withoutSold)
  store.mostUsualProducts = store.mostUsualProducts.map(withoutSold)
  if (isScarce) bus.emit('getSidebarInfo')
}

/** Loads the products again, for their current prices. */
export async function reloadOffer() {
  const root = useRoot()
  const gymId = root.myGym?.id
  const { data } = await useProducts().getProductsList()
  if (root.myGym?.id === gymId) takeOffer(data)
}

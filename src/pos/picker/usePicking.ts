import { computed, nextTick, ref, shallowReactive, watch, type Ref } from 'vue'
import { checkInHolder, refuseScan } from '@/checkin/scannedCheckIn'
import { formatMoney } from '@/core/formats'
import { reloadOffer } from '@/core/offer'
import { checkShown } from '@/core/shown'
import { totalOf } from '@/core/sums'
import { useSwitches } from '@/core/switches'
import { t } from '@/platform/texts'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { useScanner } from '@/shell/scanner/useScanner'
import { addProduct, updateTerms } from './lines'
import { useProductDiscounts } from './useProductDiscounts'

const ignore = () => {}

/** Puts products on a bill: those that somebody chooses, and those that the desk's scanner reads. */
export function usePicking(
  lines: Ref<SaleItem[]>,
  options: { clientId: () => number | undefined; isLoading: () => boolean; isSaving: () => boolean },
) {
  const store = useProducts()
  const switches = useSwitches()
  const discounts = useProductDiscounts(options.clientId)
  const isLoaded = computed(() => store.lastSynchronizedProducts !== null)

  /**
   * Staff can pick products before prices and the account's lines have loaded. They are added as soon as these have.
   */
  const isReady = computed(() => isLoaded.value && !discounts.loading && !options.isLoading())
  const waitingPicks = shallowReactive<(() => void)[]>([])
  const whenReady = (act: () => void) => (isReady.value ? act() : void waitingPicks.push(act))
  watch(isReady, async () => {
    // one after another, since each needs the lines that the one before has changed
    for (let act; isReady.value && (act = waitingPicks.shift()); await nextTick()) act()
  })

  /**
   * The price and discount at which each product was put on the bill. Products that were on the account before aren't
   * in here: they keep their price.
   */
  const offers = new Map<number, Pick<SaleItem, 'price' | 'discount'>>()

  function add(product: Product) {
    const former = lines.value
    const changed = addProduct(former, product, store.globalProducts, discounts.of)
    for (const { id, price, discount } of changed)
      if (!former.some((line) => line.id === id)) offers.set(id, { price, discount })
    lines.value = changed
  }

  async function updatePrices() {
    await Promise.all([reloadOffer(), discounts.load()])
    lines.value = lines.value.map((line) => {
      const product = store.globalProducts.find(({ id }) => id === line.id)
      const former = offers.get(line.id)
      if (!product || !former) return line
      const current = { price: product.price, discount: discounts.of(product) }
      offers.set(line.id, current)
      return updateTerms(line, former, current)
    })
  }

  const scanned = ref<string>()
  async function scan(code: string) {
    const find = () => store.globalProducts.find(({ identification }) => identification === code)
    let product = find()
    if (!product) {
      scanned.value = undefined
      if ((await checkInHolder(code)) !== false) return
      await reloadOffer().catch(ignore) // another desk may have added it just now
      product = find()
      if (!product) return void (scanned.value = t('unable_to_find_a_product'))
    }
    if (options.isSaving()) return refuseScan(product.name) // the bill is already sent, without this product
    add(product)
    scanned.value = `${t('last_product_added')} - ${product.name}`
  }
  useScanner(
    (code) => (options.isSaving() ? scan(code) : whenReady(() => scan(code))),
    () => switches.canEanQuickScan,
  )

  return {
    isLoaded,
    discounts,
    isWaiting: () => waitingPicks.length > 0,
    pick: (product: Product) => whenReady(() => add(product)),
    /** The result of the last scan, as text. */
    scanned,
    /**
     * Call it before the lines are saved. When prices have changed, it shows the new ones and throws. So it does when
     * `renew` changes what else is `shown`.
     */
    check: (shown: () => string[] = () => [], renew?: () => Promise<unknown>) =>
      checkShown(
        () => [formatMoney(totalOf(lines.value)), ...shown()],
        async () => {
          const isPicked = lines.value.some(({ id }) => offers.has(id))
          // The cash registers are loaded with the prices: the chosen one may have been removed.
          if (isPicked || useCashRegisterMovements().chosenCashRegister !== null) await updatePrices()
          await renew?.()
        },
      ),
  }
}

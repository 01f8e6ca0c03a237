import { computed, nextTick, ref, shallowReactive, watch, type Ref } from 'vue'
import { checkInHolder, refuseScan } from '@/checkin/scannedCheckIn'
import { reloadOffer } from '@/core/offer'
import { checkPrice } from '@/core/prices'
import { totalOf } from '@/core/sums'
import { useSwitches } from '@/core/switches'
import { t } from '@/core/texts'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { useScanner } from '@/shell/scanner/useScanner'
import { addProduct, follow } from './lines'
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

  /** Whoever is quick is not held up: what comes before the prices and the former lines waits for them. */
  const isReady = computed(() => isLoaded.value && !discounts.loading && !options.isLoading())
  const early = shallowReactive<(() => void)[]>([])
  const whenReady = (act: () => void) => (isReady.value ? act() : void early.push(act))
  watch(isReady, async () => {
    for (let act; isReady.value && (act = early.shift()); await nextTick()) act() // each sees the lines of the one before
  })

  /** What each product on the bill was offered for. One that stood on an account keeps the price of then. */
  const offers = new Map<number, Pick<SaleItem, 'price' | 'discount'>>()

  function add(product: Product) {
    const former = lines.value
    const changed = addProduct(former, product, store.globalProducts, discounts.of)
    for (const { id, price, discount } of changed)
      if (!former.some((line) => line.id === id)) offers.set(id, { price, discount })
    lines.value = changed
  }

  async function followOffer() {
    await Promise.all([reloadOffer(), discounts.load()])
    lines.value = lines.value.map((line) => {
      const product = store.globalProducts.find(({ id }) => id === line.id)
      const former = offers.get(line.id)
      if (!product || !former) return line
      const current = { price: product.price, discount: discounts.of(product) }
      offers.set(line.id, current)
      return follow(line, former, current)
    })
  }

  const scanned = ref<string>()
  async function scan(code: string) {
    const find = () => store.globalProducts.find(({ identification }) => identification === code)
    let product = find()
    if (!product) {
      scanned.value = undefined
      if ((await checkInHolder(code)) !== false) return
      await reloadOffer().catch(ignore) // another desk may have made it since
      product = find()
      if (!product) return void (scanned.value = t('unable_to_find_a_product'))
    }
    if (options.isSaving()) return refuseScan(product.name) // it would be on no bill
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
    isWaiting: () => early.length > 0,
    pick: (product: Product) => whenReady(() => add(product)),
    /** What became of the last code. */
    scanned,
    /** Before the lines are saved: their prices may have changed. */
    async check() {
      if (lines.value.some(({ id }) => offers.has(id)))
        await checkPrice(() => totalOf(lines.value), [{ load: followOffer }])
    },
  }
}

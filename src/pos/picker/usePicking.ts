import { computed, nextTick, ref, shallowReactive, watch, type Ref } from 'vue'
import { useScanner } from '@/checkin/useScanner'
import { useSwitches } from '@/core/switches'
import { t } from '@/core/texts'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { addProduct } from './lines'
import { useProductDiscounts } from './useProductDiscounts'

/** Puts products on a bill: those that somebody chooses, and those that the desk's scanner reads. */
export function usePicking(
  lines: Ref<SaleItem[]>,
  { clientId, rests }: { clientId: () => number | undefined; rests: () => boolean },
) {
  const store = useProducts()
  const switches = useSwitches()
  const discounts = useProductDiscounts(clientId)
  const isLoaded = computed(() => store.lastSynchronizedProducts !== null)

  /** Whoever is quick is not held up: what comes before the prices and the former lines waits for them. */
  const isReady = computed(() => isLoaded.value && !discounts.loading && !rests())
  const early = shallowReactive<(() => void)[]>([])
  const whenReady = (act: () => void) => (isReady.value ? act() : void early.push(act))
  watch(isReady, async () => {
    for (let act; isReady.value && (act = early.shift()); await nextTick()) act() // each sees the lines of the one before
  })

  const add = (product: Product) => (lines.value = addProduct(lines.value, product, store.globalProducts, discounts.of))

  const scanned = ref<string>()
  function scan(code: string) {
    const product = store.globalProducts.find(({ identification }) => identification === code)
    if (product) add(product)
    scanned.value = product ? `${t('last_product_added')} - ${product.name}` : t('unable_to_find_a_product')
  }
  useScanner(
    (code) => whenReady(() => scan(code)),
    () => switches.canEanQuickScan,
  )

  return {
    isLoaded,
    discounts,
    isWaiting: () => early.length > 0,
    pick: (product: Product) => whenReady(() => add(product)),
    /** What became of the last code. */
    scanned,
  }
}

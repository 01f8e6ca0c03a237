import { useDebounceFn } from '@vueuse/core'
import { computed, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useLoad } from '@/core/load'
import { useWorksOn } from '@/core/outage'
import { checkShown } from '@/core/shown'
import { bus, useBus } from '@/platform/bus'
import { isRefusal } from '@/platform/http'
import { t } from '@/platform/texts'
import { readNumber, withoutThousands } from '@/shell/fields/numbers'
import { useStocktaking, type PurchasePriceType } from '@/store/stocktaking'
import { useCounts } from './useCounts'

/** A stocktaking: the products to count, the counts that are typed, and the step that finishes it. */
export function useSheet(id: string) {
  const store = useStocktaking()
  const router = useRouter()
  const { path } = useRoute()
  /**
   * The counts that were saved here, in order. While the stocktaking loads, more may be saved, which its answer doesn't
   * have yet. They are added to it below.
   */
  const saved = shallowRef<[productId: number, text: string][]>([])
  const sheet = useLoad(async () => {
    const savedCount = saved.value.length
    return { ...(await store.show([id])).data, savedCount }
  })
  useBus('initItems', sheet.load)
  /** Others may count, too. Their counts come once somebody here has saved some. */
  const showOthers = useDebounceFn(sheet.load, 2_000, { maxWait: 15_000 })
  const isOpen = computed(() => sheet.data !== undefined && !sheet.data.stocktaking.finished_at)
  useWorksOn(() => isOpen.value)

  /** The counts that the service has, by the product's id. */
  const counted = computed(() => {
    const { stocktaking, savedCount } = sheet.data ?? {}
    const texts = new Map(stocktaking?.products.map(({ id, pivot }) => [id, String(pivot.final_state ?? '')]))
    for (const [productId, text] of saved.value.slice(savedCount)) {
      if (text) texts.set(productId, text)
      else texts.delete(productId)
    }
    return texts
  })
  const counts = useCounts({
    key: `stocktaking-${id}`,
    stored: (productId) => counted.value.get(productId) ?? '',
    async save(productId, text) {
      await store.upsertProduct([id, productId, withoutThousands(text)]).catch((error) => {
        if (isRefusal(error)) sheet.load() // somebody else may have finished it
        throw error
      })
      saved.value = [...saved.value, [productId, text]]
      showOthers()
    },
  })

  /** The counts that couldn't be saved, in this visit or an earlier one. */
  function unsaved() {
    const keptCounts = counts.keptCounts()
    return (sheet.data?.products ?? []).flatMap(({ id, name }) =>
      keptCounts[id] === undefined ? [] : [{ id, name, text: keptCounts[id] }],
    )
  }
  /** Counts that come too late: somebody else has finished the stocktaking, or counted the product anew. */
  const late = computed(() => unsaved().filter(({ id }) => !isOpen.value || counts.isOvertaken(id)))
  watch(isOpen, () => {
    if (isOpen.value) for (const { id, text } of unsaved()) if (!counts.isOvertaken(id)) counts.type(id, text)
  })

  /** What is on the screen: others may have counted since. */
  function shownCounts() {
    const texts = (sheet.data?.products ?? []).flatMap(({ id, name }) => {
      const count = readNumber(counts.textOf(id))
      return count === undefined ? [] : `${name}: ${count}`
    })
    return [`${t('items')}: ${texts.length}`, ...texts]
  }

  const isFinishing = ref(false)
  return {
    sheet,
    counted,
    counts,
    isOpen,
    late,
    /** The stocktaking is being finished. No count can be typed meanwhile, since it would come too late. */
    isFinishing,

    async setType(purchase_price_type: PurchasePriceType) {
      await store.update([id, purchase_price_type])
      if (sheet.data) sheet.data = { ...sheet.data, stocktaking: { ...sheet.data.stocktaking, purchase_price_type } }
    },

    /**
     * Finishes the stocktaking, but not before the service has every count. Gives the products whose counts it refused.
     */
    async finish() {
      isFinishing.value = true
      try {
        const failed = await counts.settle()
        // A product that was deleted meanwhile needs no count.
        const missing = (sheet.data?.products ?? []).filter(({ id }) => failed.includes(id))
        if (missing.length) {
          bus.emit('notifyActionError', [[`${t('unsaved_changes')}: ${missing.map(({ name }) => name).join(', ')}`]])
          return missing.map(({ id }) => id)
        }
        await checkShown(shownCounts, sheet.renew)
        await store.finishStocktaking([id]).catch((error) => {
          sheet.load() // it may be finished all the same
          throw error
        })
        bus.emit('notifyActionSuccess')
        bus.emit('getProductsList')
        await sheet.load()
        return []
      } finally {
        isFinishing.value = false
      }
    },

    async discard() {
      await checkShown(shownCounts, sheet.renew)
      await store.destroy([id])
      counts.forget()
      bus.emit('notifyItemRemoved')
      // On a slow line, people may have gone on to another page, and type there.
      if (router.currentRoute.value.path === path) router.push('/gym/warehouse/stocktakings')
    },

    async download() {
      await store.download([id])
      bus.emit('notifyActionSuccess')
    },
  }
}

import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { bus, useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import { useWorksOn } from '@/core/outage'
import { t } from '@/core/texts'
import { useStocktaking, type PurchasePriceType } from '@/store/stocktaking'
import { useCounts } from './useCounts'

/** A stocktaking: what can be counted, the counts that are typed into it, and what becomes of it. */
export function useSheet(id: string) {
  const store = useStocktaking()
  const router = useRouter()
  const sheet = useLoad(async () => {
    const { data } = await store.show([id])
    const { products } = data.stocktaking
    return { ...data, counted: new Map(products.map(({ id, pivot }) => [id, String(pivot.final_state ?? '')])) }
  })
  useBus('initItems', sheet.load)
  const isOpen = computed(() => sheet.data !== undefined && !sheet.data.stocktaking.finished_at)
  useWorksOn(() => isOpen.value)

  const counts = useCounts({
    key: `stocktaking-${id}`,
    stored: (productId) => sheet.data?.counted.get(productId) ?? '',
    async save(productId, text) {
      await store.upsertProduct([id, productId, text])
      if (!sheet.data) return
      const counted = new Map(sheet.data.counted)
      if (text) counted.set(productId, text)
      else counted.delete(productId)
      sheet.data = { ...sheet.data, counted }
    },
  })
  const nameOf = (productId: number) => sheet.data?.products.find((product) => product.id === productId)?.name

  /** What the last visit couldn't save goes on from here. */
  watch(isOpen, () => {
    for (const [productId, text] of Object.entries(counts.kept())) {
      if (isOpen.value && nameOf(Number(productId))) counts.type(Number(productId), text)
    }
  })

  /** Counts that come too late for a stocktaking that somebody else has finished. */
  const late = computed(() =>
    sheet.data?.stocktaking.finished_at
      ? Object.entries(counts.kept()).map(([productId, text]) => `${nameOf(Number(productId))} ${text}`)
      : [],
  )

  const isFinishing = ref(false)
  return {
    sheet,
    counts,
    isOpen,
    late,
    /** Nothing can be typed any more that would come too late. */
    isFinishing,

    async setType(purchase_price_type: PurchasePriceType) {
      await store.update([id, purchase_price_type])
      if (sheet.data) sheet.data = { ...sheet.data, stocktaking: { ...sheet.data.stocktaking, purchase_price_type } }
    },

    /** Not before the service has every count. Resolves with the products whose counts it didn't take. */
    async finish() {
      isFinishing.value = true
      try {
        const failed = await counts.settle()
        if (failed.length) {
          bus.emit('notifyActionError', [[`${t('unsaved_changes')}: ${failed.map(nameOf).join(', ')}`]])
          return failed
        }
        await store.finishStocktaking([id])
        counts.forget()
        bus.emit('notifyActionSuccess')
        await sheet.load()
        return []
      } finally {
        isFinishing.value = false
      }
    },

    async discard() {
      await store.destroy([id])
      counts.forget()
      bus.emit('notifyItemRemoved')
      router.push('/gym/warehouse/stocktakings')
    },

    async download() {
      await store.download([id])
      bus.emit('notifyActionSuccess')
    },
  }
}

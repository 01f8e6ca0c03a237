import { computed, ref, watch, type Ref } from 'vue'
import { useAction } from '@/core/action'
import { tellChange } from '@/core/changes'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { bus } from '@/platform/bus'
import { useProducts, type DotyposProduct, type ProductType } from '@/store/products'

/** What staff have chosen for a product of Dotypos, the gym's point of sale. */
export interface Choice {
  id: DotyposProduct['id']
  product: DotyposProduct
  isChosen: boolean
  /** The type of the new product. */
  type: ProductType
  /** The gym's product that it is linked to. `null` makes a new one. */
  link: number | null
}

/** Stands for an answer without products. That counts as page 0, so that the next page is the first. */
const noProducts = { firstPage: 1, lastPage: 1, data: [] }

/** The products of Dotypos, page by page. Whenever the dialog opens, it begins with the first page. */
export function useDotyposImport(dialog: Ref<boolean>) {
  const store = useProducts()
  const openings = ref(0)
  const wantedPage = ref(1)
  const choices = ref<Choice[]>([])

  const page = useLoad(
    async () => {
      const asked = wantedPage.value
      const { products, etag } = (await store.prepareDotyposSynchronize([asked])).data
      const { firstPage, lastPage, data } = products ?? noProducts
      return { number: products ? asked : 0, first: Number(firstPage), last: Number(lastPage), data, etag }
    },
    {
      question: () => openings.value || undefined,
      onFailure(error) {
        wantedPage.value = page.data?.number || 1
        tellFailure(error)
      },
    },
  )
  function startOver() {
    choices.value = []
    wantedPage.value = 1
  }
  watch(dialog, (isOpen) => {
    if (!isOpen) return
    startOver()
    openings.value++
  })

  /** When the same page loads again, such as after an outage, it keeps what was chosen. */
  function choiceFor(product: DotyposProduct): Choice {
    const { id, externalId } = product
    const former = choices.value.find((choice) => choice.id === id)
    if (former && !externalId) return { ...former, product }
    return { id, product, isChosen: !externalId, type: 'goods', link: null }
  }
  watch(
    () => page.data,
    (data) => data && (choices.value = data.data.map(choiceFor)),
  )

  const synchronizing = useAction(async () => {
    const products = choices.value.map(({ product, isChosen, type, link }) => ({
      ...product,
      selectedSync: link,
      internalType: type,
      ...(isChosen && { synchronize: true }),
    }))
    await store.synchronizeDotyposProducts([products, page.data!.etag])
    bus.emit('getProductsList')
    startOver()
    page.load()
    tellChange('done')
  })

  return {
    page,
    choices,
    synchronizing,
    /** Opens the next page, or the one before. */
    turn(by: 1 | -1) {
      wantedPage.value = page.data!.number + by
      page.load()
    },
    /** The gym's products that can still be linked. */
    linkable: computed(() =>
      store.globalProducts.filter(({ dotypos_foreign_id, type }) => !dotypos_foreign_id && type !== 'ticket'),
    ),
  }
}

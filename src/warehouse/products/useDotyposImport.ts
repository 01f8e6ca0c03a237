import { computed, ref, watch, type Ref } from 'vue'
import { useAction } from '@/core/action'
import { bus } from '@/core/bus'
import { tellChange } from '@/core/changes'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { useProducts, type DotyposProduct, type ProductType } from '@/store/products'

/** What becomes of a product of the point of sale. */
export interface Choice {
  id: DotyposProduct['id']
  product: DotyposProduct
  isChosen: boolean
  /** As what it is made. */
  type: ProductType
  /** The product that it is linked to in place of making a new one. */
  link: number | null
}

/** An answer without products is a page before the first one. */
const nothing = { firstPage: 1, lastPage: 1, data: [] }

/** The products of the point of sale, page by page. Every opening begins with the first one. */
export function useDotyposImport(dialog: Ref<boolean>) {
  const store = useProducts()
  const openings = ref(0)
  const wanted = ref(1)
  const choices = ref<Choice[]>([])

  const page = useLoad(
    async () => {
      const asked = wanted.value
      const { products, etag } = (await store.prepareDotyposSynchronize([asked])).data
      const { firstPage, lastPage, data } = products ?? nothing
      return { number: products ? asked : 0, first: Number(firstPage), last: Number(lastPage), data, etag }
    },
    {
      question: () => openings.value || undefined,
      onFailure(error) {
        wanted.value = page.data?.number || 1
        tellFailure(error)
      },
    },
  )
  function begin() {
    choices.value = []
    wanted.value = 1
  }
  watch(dialog, (isOpen) => {
    if (!isOpen) return
    begin()
    openings.value++
  })

  /** A page that comes again by itself keeps what was chosen. */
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
    begin()
    page.load()
    tellChange('done')
  })

  return {
    page,
    choices,
    synchronizing,
    /** Turns the pages by so many. */
    turn(by: 1 | -1) {
      wanted.value = page.data!.number + by
      page.load()
    },
    /** The gym's products that can still be linked. */
    free: computed(() =>
      store.globalProducts.filter(({ dotypos_foreign_id, type }) => !dotypos_foreign_id && type !== 'ticket'),
    ),
  }
}

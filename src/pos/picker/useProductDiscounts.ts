/*
 * Loads the discounts of the client that `clientId` returns and tells the percentage for a
 * product, which is 0 as long as there is no data.
 */
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { useClients } from '@/store/clients'
import type { Product } from '@/store/products'

/** A client's discounts on the gym's products, in percent. */
export function useProductDiscounts(clientId: () => number | undefined) {
  const discounts = useLoad(async (id) => (await useClients().getClientDiscounts([id, 'product'])).data, {
    question: clientId,
    onFailure: (error) => tellFailure(error),
  })

  return {
    // A getter, so that `isReady` in `usePicking` reads the present state and not a copy from the
    // start.
    get loading() {
      return discounts.loading
    },
    load: discounts.load,
    of({ id }: Pick<Product, 'id'>) {
      const { client_discounts = [], global_discounts = [] } = discounts.data ?? {}
      // The client's own discount wins even if it is lower than the general one. Fractions are cut
      // off: 12.9 becomes 12.
      const own = client_discounts.find(({ sellable_id }) => sellable_id === id)
      return Math.trunc((own ?? global_discounts[0])?.discount_percent ?? 0)
    },
  }
}

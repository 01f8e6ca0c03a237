import { nextTick } from 'vue'
import { preventsChange } from '@/platform/http'
import { t } from '@/platform/texts'
import { Refusal } from './failures'
import { formatMoney } from './formats'

export const priceChanged = (price: string) => new Refusal(`${t('price_changed_meanwhile')} ${price}`)

/** What the price is made of, such as the products: a `useLoad`. */
interface Source {
  load: () => Promise<unknown>
  failure?: unknown
}

/**
 * Call it right before somebody pays. The page may have been open since the morning, so it loads again what the price
 * is made of. When the price has changed, it throws: the person reads the new price, and nothing is charged until they
 * confirm.
 */
export async function checkPrice(
  price: () => number,
  sources: Source[],
  write: (price: number) => string = formatMoney,
) {
  const shown = write(price())
  await Promise.all(
    sources.map(async (source) => {
      await source.load()
      if (source.failure) throw source.failure
    }),
  ).catch((error: unknown) => {
    throw preventsChange(error)
  })
  await nextTick() // until the forms have taken over what was loaded
  const current = write(price())
  if (current !== shown) throw priceChanged(current)
}

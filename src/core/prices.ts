import { nextTick } from 'vue'
import { Refusal } from './failures'
import { formatMoney } from './formats'
import { t } from './texts'

export const priceChanged = (price: string) => new Refusal(`${t('price_changed_meanwhile')} ${price}`)

/** What a price follows from, as `useLoad` gives it. */
interface Source {
  load: () => Promise<unknown>
  failure?: unknown
}

/**
 * Right before money changes hands: loads anew what a price follows from, for the page may be there since the morning.
 * When the screen shows another price then, that is told, and nothing is charged until the person confirms it.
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
  )
  await nextTick() // forms follow what was loaded
  const current = write(price())
  if (current !== shown) throw priceChanged(current)
}

import { isSame } from '@/core/utilities'
import type { ProductIngredient } from '@/store/products'

const byIngredient = (lines: ProductIngredient[]) => new Map(lines.map((line) => [line.ingredient_product_id, line]))

/** A composition as others have changed it since it was `known`, with what was changed here: it is saved as a whole. */
export function withOwnChanges(stored: ProductIngredient[], known: ProductIngredient[], own: ProductIngredient[]) {
  const [now, before, here] = [byIngredient(stored), byIngredient(known), byIngredient(own)]
  return [...new Set([...now.keys(), ...here.keys()])].flatMap((id) => {
    const isOwn = !isSame(here.get(id), before.get(id))
    return (isOwn ? here : now).get(id) ?? []
  })
}

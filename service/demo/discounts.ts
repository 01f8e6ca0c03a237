import { perGym } from '../state'

/** What a client or a category of clients pays less; without a sellable it holds for all of the type. */
export interface Discount {
  id: number
  connectable_type: 'client' | 'category'
  connectable_id: number
  type: 'ticket' | 'product'
  sellable_id: number | null
  discount_percent: number
}

export const discounts = perGym(({ clients, categories }): Discount[] => {
  const of =
    (connectable_type: Discount['connectable_type'], connectable_id: number) =>
    (type: Discount['type'], sellable_id: number | null, discount_percent: number, index: number): Discount => ({
      id: connectable_id * 10 + index,
      connectable_type,
      connectable_id,
      type,
      sellable_id,
      discount_percent,
    })
  const ofMember = (id: number) => {
    const member = of('client', id)
    return [
      member('ticket', null, 5, 0),
      member('ticket', 2, 20, 1),
      member('product', 4, 15, 2),
      member('product', 99, 10, 3),
    ]
  }
  const student = of('category', categories[1]!.id)
  return [
    ...clients.slice(1, 2).flatMap(({ id }) => ofMember(id)),
    student('ticket', null, 10, 0),
    student('product', 1, 50, 1),
  ]
})

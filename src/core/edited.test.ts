import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { useEdited } from './edited'

it('edits a record as it was last seen, also once the list no longer shows it', () => {
  const water = { id: 1, price: 1.2 }
  const rows = shallowRef([water, { id: 2, price: 3 }])
  const edited = useEdited(() => rows.value)
  edited.edit(water)
  const prices = [[{ id: 1, price: 1.5 }], []].map((shown) => {
    rows.value = shown
    return edited.item?.price
  })
  expect(prices).toEqual([1.5, 1.5])
  edited.edit()
  expect(edited.item).toBeUndefined()
})

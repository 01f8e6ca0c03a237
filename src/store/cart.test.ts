import { expect, it } from 'vitest'
import { useCart } from './cart'
import type { Gym } from './gyms'
import { useRoot } from './index'

it('offers in a gym only what was chosen there, and leaves the other gym’s cart alone', () => {
  const open = (id: number) => (useRoot().myGym = { id } as Gym)
  const line = (description: string) =>
    ({
      type: 'tablet',
      quantity: 1,
      variant: 'black',
      additional: 'eu',
      description,
      unit_price: 450,
      total_price: 450,
    }) as const
  const cart = useCart()
  open(1)
  cart.add(line('One'))
  open(2)
  expect(cart.lines).toEqual([])
  cart.add(line('Two'))
  cart.add(line('Three'))
  cart.remove(0)
  expect(cart.lines).toEqual([line('Three')])
  cart.empty()
  open(1)
  expect(cart.lines).toEqual([line('One')])
  expect(cart.total).toBe(450)
})

/*
 * Runs one cart through two gyms to show that adding, removing and emptying touch the lines of the
 * open gym alone.
 */
import { expect, it } from 'vitest'
import { useCart } from './cart'
import type { Gym } from './gyms'
import { useRoot } from './index'

it('keeps a cart of its own for each gym', () => {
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
  // The index counts the open gym's lines: 0 is "Two", although "One" was stored before it.
  cart.remove(0)
  expect(cart.lines).toEqual([line('Three')])
  cart.empty()
  open(1)
  expect(cart.lines).toEqual([line('One')])
  expect(cart.total).toBe(450)
})

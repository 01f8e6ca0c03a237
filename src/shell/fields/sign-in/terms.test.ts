import { expect, it } from 'vitest'
import { deadlines, mostPeople } from './terms'

it('offers the hours of a day, then days', () => {
  const offered = deadlines()
  expect(offered).toHaveLength(34)
  expect([0, 1, 24, 25, 33].map((index) => offered[index])).toEqual([
    { title: 'None', value: null },
    { title: '1h', value: '1' },
    { title: '24h', value: '24' },
    { title: '2 (days)', value: '48' },
    { title: '10 (days)', value: '240' },
  ])
})

it.each([
  ['', 0, 0],
  [12, 0, 11],
  [2, 4, 4],
])('with %s places and a stored limit of %s, at most %s people can be brought along', (capacity, stored, most) => {
  expect(mostPeople(capacity, stored)).toBe(most)
})

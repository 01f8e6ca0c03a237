import { expect, it } from 'vitest'
import { pages } from './areas'
import { routes } from './routes'

it('has a route for every page of the areas', () => {
  const paths = routes.map(({ path }) => path)
  expect(Object.keys(pages).filter((path) => !paths.includes(path))).toEqual([])
})

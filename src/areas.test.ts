import { expect, it } from 'vitest'
import { pages, type Area } from './areas'
import { routes } from './routes'

const areas = Object.values(import.meta.glob<Area>('./*/area.ts', { eager: true, import: 'default' }))
const screens = Object.values(
  import.meta.glob<string>(['./**/*.{vue,ts}', '!./*/area.ts'], { eager: true, query: '?raw', import: 'default' }),
)

it('has a route for every page that the areas list', () => {
  const paths = routes.map(({ path }) => path)
  expect(Object.keys(pages).filter((path) => !paths.includes(path))).toEqual([])
})

it('shows every part that the areas list for other pages', () => {
  const names = areas.flatMap(({ places = {}, quickMenus = {} }) => [
    ...Object.keys(places),
    ...Object.keys(quickMenus).map((name) => `quickMenus.${name}`),
  ])
  expect(names.length).toBeGreaterThan(9)
  expect(names.filter((name) => !screens.some((text) => text.includes(name)))).toEqual([])
})

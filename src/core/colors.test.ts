import { expect, it } from 'vitest'
import { getRandomColorFromString, lightenHexColor, textColorClassByBg } from './colors'

it.each([
  ['#FFFFFF', 'dark'],
  ['#000', 'light'],
  ['#0f0', 'dark'],
  ['orange', 'light'],
])('on %s text is %s', (background, shade) => {
  expect(textColorClassByBg(background)).toBe(`text-primary-typography--${shade}`)
})

it.each([
  ['#000000', 0.6, '#999999'],
  ['#E0013F', 0.6, '#f399b2'],
  ['#fff', 0.6, '#ffffff'],
])('lightens %s by %d', (color, factor, lighter) => {
  expect(lightenHexColor(color, factor)).toBe(lighter)
})

const colorsOf = (names: string[]) => new Set(names.map(getRandomColorFromString))

it('gives the same text always the same colour, but not all texts the same', () => {
  const names = ['Yoga', 'Spinning', 'Žumba', '']
  expect(names.map(getRandomColorFromString)).toEqual(names.map(getRandomColorFromString))
  expect(colorsOf(names).size).toBeGreaterThan(1)
})

it('has no two colours that look alike', () => {
  const colors = [...colorsOf(Array.from({ length: 999 }, (_, index) => `Name ${index}`))]
  const channels = colors.map((color) => [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16)))
  const distances = channels.flatMap((one, index) =>
    channels.slice(index + 1).map((other) => Math.hypot(...one.map((value, place) => value - other[place]!))),
  )
  expect(colors.length).toBeGreaterThan(12)
  expect(Math.min(...distances)).toBeGreaterThan(48)
})

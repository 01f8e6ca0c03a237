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

it('gives every text a colour of its own that stays', () => {
  const names = ['Yoga', 'Spinning', 'Žumba', '']
  const colors = names.map(getRandomColorFromString)
  expect(colors).toEqual(names.map(getRandomColorFromString))
  expect(new Set(colors).size).toBeGreaterThan(1)
  for (const color of colors) expect(color).toMatch(/^#[0-9A-F]{6}$/)
})

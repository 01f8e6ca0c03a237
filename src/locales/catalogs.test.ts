/*
 * Flattens each translated catalog into dotted keys with their texts, then compares the keys with
 * the English ones. A missing, extra or differently ordered key fails.
 */
import { expect, it } from 'vitest'
import cs from './cs.json'
import en from './en.json'
import pl from './pl.json'
import sk from './sk.json'

type Catalog = { [key: string]: string | Catalog }

/**
 * For example, `{ a: { b: 'x' } }` gives `[['a.b', 'x']]`.
 */
const textsOf = (catalog: Catalog, path = ''): [key: string, text: string][] =>
  Object.entries(catalog).flatMap(([key, value]) =>
    typeof value === 'string' ? [[path + key, value]] : textsOf(value, `${path}${key}.`),
  )
const keysOf = (catalog: Catalog) => textsOf(catalog).map(([key]) => key)

it.each([
  ['sk', sk],
  ['cs', cs],
  ['pl', pl],
])('"%s" has a text for every key', (_, catalog) => {
  expect(keysOf(catalog)).toEqual(keysOf(en))
  expect(textsOf(catalog).filter(([, text]) => !text.trim())).toEqual([])
})

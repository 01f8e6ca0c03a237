/*
 * Guards the list against keys without a text, which the casts in `news.ts` hide from the
 * compiler.
 */
import { expect, it } from 'vitest'
import { hasText } from '@/platform/texts'
import { allNews } from './news'

it('has all news, with a text for each piece of them', () => {
  const pieces = allNews.flatMap(({ title, parts }) => [
    title,
    ...parts.flatMap((part) => (Array.isArray(part) ? part.flat() : part.line)),
  ])
  // Web addresses are shown without a key, so they add nothing.
  const keys = pieces.flatMap((piece) =>
    typeof piece === 'string' ? piece : 'quoted' in piece ? piece.quoted : 'text' in piece ? piece.text : [],
  )
  expect(keys.filter((key) => !hasText(key))).toEqual([])
  expect(allNews.length).toBe(48)
})

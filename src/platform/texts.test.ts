/*
 * Loads each language's catalog and checks the noun after numbers where its form changes: 22 takes
 * the "few" form in Polish but the "many" form in Slovak.
 */
import { expect, it } from 'vitest'
import { counted, currentLanguage, loadTexts, type Language } from './texts'

it.each<[Language, number[], string]>([
  ['en', [0, 1, 2, 5], '0 entries, 1 entry, 2 entries, 5 entries'],
  ['sk', [0, 1, 2, 5, 22], '0 vstupov, 1 vstup, 2 vstupy, 5 vstupov, 22 vstupov'],
  ['cs', [1, 4, 5], '1 vstup, 4 vstupy, 5 vstupů'],
  ['pl', [1, 4, 5, 12, 22], '1 wejście, 4 wejścia, 5 wejść, 12 wejść, 22 wejścia'],
])('writes the right form of a noun after a number, in "%s": %j', async (language, counts, words) => {
  await loadTexts(language)
  currentLanguage.value = language
  expect(counts.map((count) => counted(count, 'entries')).join(', ')).toBe(words)
})

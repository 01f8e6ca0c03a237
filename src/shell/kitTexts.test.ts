/*
 * Checks that the kit's texts and decimal sign follow `currentLanguage`, and that a text without
 * the kit's prefix comes back with its values filled in.
 */
import { afterEach, expect, it } from 'vitest'
import { currentLanguage, type Language } from '@/platform/texts'
import { kitTexts } from './kitTexts'

const before = currentLanguage.value
afterEach(() => (currentLanguage.value = before))

// Slovak writes the range with a dash and Czech with a hyphen, so a mix-up of these two catalogs
// would show.
it.each<[Language, string, string]>([
  ['en', '1-10 of 25', '.'],
  ['sk', '1–10 z 25', ','],
  ['cs', '1-10 z 25', ','],
])('speaks the language of the screen (%s)', (language, range, decimal) => {
  currentLanguage.value = language
  expect(kitTexts.t('$vuetify.dataFooter.pageText', 1, 10, 25)).toBe(range)
  expect(kitTexts.decimalSeparator.value).toBe(decimal)
})

it('gives back a text that is not the kit’s, with its values filled in', () => {
  expect(kitTexts.t('Delete {0}?', 'Anna')).toBe('Delete Anna?')
})

import { afterEach, expect, it } from 'vitest'
import { currentLanguage, loadTexts } from '@/platform/texts'
import { achievementNameIntoLocalized } from './achievements'

afterEach(() => void (currentLanguage.value = 'en'))

it.each([
  ['en', '1_visits', '1 visit'],
  ['en', '8_visits_per_month', '8 visits per month'],
  ['pl', '3_visits_per_week', '3 wizyty w tygodniu'],
  ['sk', '5_visits_in_a_row', '5 návštev za sebou'],
  ['sk', '5_marathons', '5 marathons'],
  ['sk', 'marathon', 'marathon'],
] as const)('counts what was reached, in "%s": %s', async (language, name, text) => {
  await loadTexts(language)
  currentLanguage.value = language
  expect(achievementNameIntoLocalized({ name })).toBe(text)
})

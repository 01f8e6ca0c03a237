import { currentLanguage, t } from '@/platform/texts'

/** In English, "1,250" is a thousand and more, not 1.25. This matches such commas. */
const THOUSANDS = /^[+-]?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/

/** Removes what separates thousands: blanks, and commas where English is spoken. */
export function withoutThousands(text: string, language: string | null = currentLanguage.value) {
  const plain = text.replace(/\s/g, '')
  return language === 'en' && THOUSANDS.test(plain) ? plain.replaceAll(',', '') : plain
}

/** The number that somebody types, with a comma or a point. Give null as `language` for a stored number. */
export function readNumber(text: string, language?: string | null): number | undefined {
  const plain = withoutThousands(text, language).replace(',', '.')
  const value = /^[+-]?(\d+\.?\d*|\.\d+)$/.test(plain) ? Number(plain) : NaN
  return Number.isFinite(value) ? value : undefined
}

/** Writes a number with a point and without separated thousands, as amounts are written everywhere. */
export const writeNumber = (value: number | string, decimals = 0) =>
  Number(value).toLocaleString('en', {
    useGrouping: false,
    minimumFractionDigits: decimals,
    maximumFractionDigits: 6,
  })

/** Says what a field takes: "Allowed range: 0 – 100". An open end has no number. */
export const rangeText = (from: number | string, to: number | string) =>
  `${t('allowed_range')}: ${[from, to].map((end) => (Math.abs(Number(end)) === Infinity ? '…' : end)).join(' – ')}`

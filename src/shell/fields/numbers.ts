import { t } from '@/core/texts'

/** Where English speakers put commas: "1,250" is no 1.25 to them. */
const THOUSANDS = /^[+-]?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/

/** An amount of money as people of a language type it. */
export function readMoney(text: string, language: string) {
  const plain = text.trim()
  return readNumber(language === 'en' && THOUSANDS.test(plain) ? plain.replaceAll(',', '') : plain)
}

/** The number that somebody types, with a comma or a point, and blanks between the thousands. */
export function readNumber(text: string): number | undefined {
  const plain = text.replace(/\s/g, '').replace(',', '.')
  const value = /^[+-]?(\d+\.?\d*|\.\d+)$/.test(plain) ? Number(plain) : NaN
  return Number.isFinite(value) ? value : undefined
}

/** As people of a language type it, so that it can be corrected in place. */
export const writeNumber = (value: number | string, language: string, decimals = 0) =>
  Number(value).toLocaleString(language, {
    useGrouping: false,
    minimumFractionDigits: decimals,
    maximumFractionDigits: 6,
  })

/** Says what a field takes: "Allowed range: 0 – 100". An open end has no number. */
export const rangeText = (from: number | string, to: number | string) =>
  `${t('allowed_range')}: ${[from, to].map((end) => (Math.abs(Number(end)) === Infinity ? '…' : end)).join(' – ')}`

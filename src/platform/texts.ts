import { ref, shallowReactive } from 'vue'
import type english from '@/locales/en.json'

export const languages = [
  { code: 'cs', name: 'Česky' },
  { code: 'sk', name: 'Slovenčina' },
  { code: 'en', name: 'English' },
  { code: 'pl', name: 'Polski' },
] as const

export type Language = (typeof languages)[number]['code']

type Paths<Catalog> = {
  [Key in keyof Catalog & string]: Catalog[Key] extends string ? Key : `${Key}.${Paths<Catalog[Key]>}`
}[keyof Catalog & string]

/** Every text's key; those of a group as "group.member". */
export type TextKey = Paths<typeof english>

interface Catalog {
  [key: string]: string | Catalog
}

const files: Record<Language, () => Promise<{ default: Catalog }>> = {
  sk: () => import('@/locales/sk.json'),
  cs: () => import('@/locales/cs.json'),
  en: () => import('@/locales/en.json'),
  pl: () => import('@/locales/pl.json'),
}
const fallbacks: Language[] = ['en', 'cs']
const catalogs = shallowReactive<Partial<Record<Language, Catalog>>>({})

/** The language of the screen. `setLanguage` in language.ts changes it, with all that must go along. */
export const currentLanguage = ref<Language>('sk')

/** Fetches the texts of a language, unless they are there. Gives false when they can't be fetched. */
export async function loadTexts(language: Language) {
  try {
    catalogs[language] ??= (await files[language]()).default
  } catch (error) {
    console.error(`No texts in "${language}"`, error)
  }
  return language in catalogs
}

export const loadFallbackTexts = () => Promise.all(fallbacks.map(loadTexts))

function find(language: Language, key: string): string | undefined {
  let found: string | Catalog | undefined = catalogs[language]
  for (const step of key.split('.')) found = typeof found === 'object' ? found[step] : undefined
  return typeof found === 'string' && found ? found : undefined
}

const lookUp = (key: string) =>
  [currentLanguage.value, ...fallbacks].reduce<string | undefined>(
    (text, language) => text ?? find(language, key),
    undefined,
  )

/**
 * The text of a key in the current language, else in English or Czech. Texts are plain: they hold no values or markup.
 */
export const t = (key: TextKey): string => lookUp(key) ?? key

export type Noun = keyof typeof english.counted

/** A noun as it follows a number. Slovak, Czech and Polish have another form after 2, 3 and 4. */
export function nounAfter(count: number, noun: Noun): string {
  const form = new Intl.PluralRules(currentLanguage.value).select(count)
  return t(`counted.${noun}.${form === 'one' || form === 'few' ? form : 'many'}`)
}

/** A number with its noun: "1 entry", "2 entries". */
export const counted = (count: number, noun: Noun) => `${count} ${nounAfter(count, noun)}`

/** Whether a key built from a value of the service has a text. */
export const hasText = (key: string): key is TextKey => lookUp(key) !== undefined

import dayjs from 'dayjs'
import 'dayjs/locale/cs'
import 'dayjs/locale/pl'
import 'dayjs/locale/sk'
import { watch } from 'vue'
import { http } from '@/platform/http'
import { storage } from '@/platform/storage'
import { currentLanguage, languages, loadFallbackTexts, loadTexts, type Language } from '@/platform/texts'
import { isServiceDown } from './outage'
import { fetchVersion, reloadFor } from './version'

const isLanguage = (code: unknown): code is Language => languages.some((language) => language.code === code)

let wanted: Language

/** Switches texts, dates and the service's answers to a language, all at once. */
async function apply(language: Language) {
  wanted = language
  await loadTexts(language)
  if (wanted !== language) return
  currentLanguage.value = language
  document.documentElement.lang = language // for screen readers and the browser's translation
  dayjs.locale(language)
  http.defaults.headers.common.locale = language
}

/** The language at start: the chosen one, else the browser's, else English. */
export async function startLanguage() {
  const stored = storage.getLocal('language')
  const preferred = navigator.language.slice(0, 2)
  const language = isLanguage(stored) ? stored : isLanguage(preferred) ? preferred : 'en'
  storage.setLocal('language', language)
  watch(isServiceDown, (isDown) => loadMissing(isDown))
  http.defaults.headers.common.locale = language // the first requests go out before the texts are there
  await apply(language)
}

const PAUSE = 3000

/** A language may be chosen during an outage. Its texts are fetched afterwards, again and again until it works. */
async function loadMissing(isDown: boolean, failures = 0) {
  if (isDown) return
  loadFallbackTexts()
  if (await loadTexts(wanted)) return
  if (failures === 1 && (await fetchVersion())) await reloadFor('texts')
  setTimeout(() => loadMissing(isServiceDown(), failures + 1), PAUSE)
}

export async function setLanguage(language: Language) {
  storage.set('language', language)
  await apply(language)
}

import { computed, ref, shallowRef } from 'vue'
import type { LocaleInstance } from 'vuetify'
import { cs, en, pl, sk } from 'vuetify/locale'
import { currentLanguage } from '@/platform/texts'

/** The kit's Slovak has a Czech word in it. */
const catalogs = { cs, en, pl, sk: { ...sk, carousel: { ...sk.carousel, next: 'Ďalší obrázok' } } }
const prefix = '$vuetify.'

function find(key: string) {
  let found: unknown = catalogs[currentLanguage.value]
  for (const step of key.split('.')) found = (found as Record<string, unknown> | undefined)?.[step]
  return typeof found === 'string' ? found : key
}

const separatorOf = (type: 'decimal' | 'group') =>
  computed(() => {
    const parts = new Intl.NumberFormat(currentLanguage.value, { useGrouping: true }).formatToParts(12345.6)
    return parts.find((part) => part.type === type)?.value ?? ''
  })

/**
 * The texts of the kit itself, as in date pickers and below tables. The kit's own way is slow at the start, since it
 * copies all languages first.
 */
export const kitTexts: LocaleInstance = {
  name: 'kavoro',
  current: currentLanguage,
  fallback: shallowRef('en'),
  messages: ref(catalogs),
  decimalSeparator: separatorOf('decimal'),
  numericGroupSeparator: separatorOf('group'),
  t: (key, ...values) =>
    (key.startsWith(prefix) ? find(key.slice(prefix.length)) : key).replace(/\{(\d+)\}/g, (_, index) =>
      String(values[index]),
    ),
  n: (value) => new Intl.NumberFormat(currentLanguage.value).format(value),
  provide: () => kitTexts,
}

import { shallowRef } from 'vue'
import drawings from 'virtual:used-icons'

const others = shallowRef<Record<string, unknown>>()
let loading: Promise<unknown> | undefined

/** All icons together are large, so they are fetched only for an icon that the client itself doesn't use. */
const loadOthers = () =>
  import('@mdi/js').then(
    (icons) => (others.value = icons),
    () => (loading = undefined),
  )

/** An icon that the service names. */
export function serviceIcon(name: string, fallback: string): string {
  if (name in drawings) return name
  loading ??= loadOthers()
  const drawing = others.value?.[name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())]
  return drawing ? `svg:${drawing}` : fallback
}

import { shallowRef } from 'vue'
import drawings from 'virtual:used-icons'

const others = shallowRef<Record<string, unknown>>()
let loading: Promise<unknown> | undefined

/** The complete set is large, and comes only when an icon is asked for that this client doesn't use itself. */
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

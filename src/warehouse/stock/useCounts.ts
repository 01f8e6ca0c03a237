import { until } from '@vueuse/core'
import { getCurrentScope, shallowReactive } from 'vue'
import { useAutosave } from '@/core/autosave'
import { storage } from '@/platform/storage'
import { readNumber } from '@/shell/fields/numbers'
import { faultOf } from './counting'

interface Options {
  /** A name for this stocktaking, under which the device stores its counts. */
  key: string
  /** The count that the service has of a product; an empty text if it has none. */
  stored: (productId: number) => string
  save: (productId: number, text: string) => Promise<unknown>
}

/**
 * The counts that are typed in a stocktaking. Each is saved on its own. The device keeps it until the service has it,
 * so that none is lost when the page closes or the battery is empty.
 */
export function useCounts({ key, stored, save }: Options) {
  const scope = getCurrentScope()!
  const fields = shallowReactive(new Map<number, ReturnType<typeof useAutosave<string>>>())

  const keptCounts = () => storage.getLocal<Record<number, string>>(key) ?? {}
  /** For each kept count, the count that the service had at the time when it was typed. */
  const formerKey = `${key}-former`
  const former = () => storage.getLocal<Record<number, string>>(formerKey) ?? {}
  function keep(counts: Record<number, string>) {
    const hasCounts = Object.keys(counts).length > 0
    storage.setLocal(key, hasCounts ? counts : null)
    if (!hasCounts) storage.setLocal(formerKey, null)
  }

  async function send(productId: number, text: string) {
    await save(productId, text)
    const { [productId]: last, ...others } = keptCounts()
    if (last === text) keep(others)
  }

  function fieldOf(productId: number) {
    const field =
      fields.get(productId) ??
      scope.run(() =>
        useAutosave({
          source: () => stored(productId),
          save: (text) => send(productId, text),
          insists: true,
          accepts: (text) => !faultOf(text),
        }),
      )!
    fields.set(productId, field)
    return field
  }
  function type(productId: number, typed: string) {
    const text = typed.trim() && typed // only blanks: no count
    keep({ ...keptCounts(), [productId]: text })
    storage.setLocal(formerKey, { ...former(), [productId]: stored(productId) })
    fieldOf(productId).value = text
  }

  const inState = (...states: unknown[]) =>
    [...fields].filter(([, { state }]) => states.includes(state)).map(([productId]) => productId)

  return {
    textOf: (productId: number) => fields.get(productId)?.value ?? stored(productId),
    hasFailed: (productId: number) => fields.get(productId)?.state === 'failed',
    type,
    retry: (productId: number) => fields.get(productId)?.send(),
    /** The counts that the service doesn't have yet, also those from an earlier visit. */
    keptCounts,
    /** Whether a count was kept from an earlier visit, and somebody else has counted the product since. */
    isOvertaken(productId: number) {
      const { [productId]: before } = former()
      if (fields.has(productId) || before === undefined) return false
      const now = readNumber(stored(productId))
      return now !== readNumber(before) && now !== readNumber(keptCounts()[productId] ?? '')
    },
    forget: (productIds = Object.keys(keptCounts()).map(Number)) =>
      keep(Object.fromEntries(Object.entries(keptCounts()).filter(([id]) => !productIds.includes(Number(id))))),
    /** Sends all counts that the service doesn't have, and gives the products whose counts it refused. */
    async settle() {
      for (const productId of inState('waiting', 'failed')) fields.get(productId)!.send()
      await until(() => inState('saving', 'waiting').length).toBe(0)
      return inState('failed')
    },
  }
}

export type Counts = ReturnType<typeof useCounts>

import { until } from '@vueuse/core'
import { getCurrentScope, shallowReactive } from 'vue'
import { useAutosave } from '@/core/autosave'
import { storage } from '@/core/storage'
import { readNumber } from '@/shell/fields/numbers'
import { faultOf } from './counting'

interface Options {
  /** The sheet's own key on the device. */
  key: string
  /** What the service has of a product; nothing while it isn't counted. */
  stored: (productId: number) => string
  save: (productId: number, text: string) => Promise<unknown>
}

/**
 * The counts that somebody types on a sheet, each saved by itself. The device keeps every one until the service has it:
 * a closed page or an empty battery costs none.
 */
export function useCounts({ key, stored, save }: Options) {
  const scope = getCurrentScope()!
  const fields = shallowReactive(new Map<number, ReturnType<typeof useAutosave<string>>>())

  const kept = () => storage.getLocal<Record<number, string>>(key) ?? {}
  /** What the service had of each of these products when its count was typed. */
  const formerKey = `${key}-former`
  const former = () => storage.getLocal<Record<number, string>>(formerKey) ?? {}
  function keep(counts: Record<number, string>) {
    const isAny = Object.keys(counts).length > 0
    storage.setLocal(key, isAny ? counts : null)
    if (!isAny) storage.setLocal(formerKey, null)
  }

  async function send(productId: number, text: string) {
    await save(productId, text)
    const { [productId]: last, ...others } = kept()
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
    const text = typed.trim() && typed // blanks alone take the product out
    keep({ ...kept(), [productId]: text })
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
    /** What the service doesn't have yet, also from an earlier visit. */
    kept,
    /** Kept from an earlier visit, since which somebody else has counted the product anew. */
    isOvertaken(productId: number) {
      const { [productId]: before } = former()
      if (fields.has(productId) || before === undefined) return false
      const now = readNumber(stored(productId))
      return now !== readNumber(before) && now !== readNumber(kept()[productId] ?? '')
    },
    forget: (productIds = Object.keys(kept()).map(Number)) =>
      keep(Object.fromEntries(Object.entries(kept()).filter(([id]) => !productIds.includes(Number(id))))),
    /** Sends what the service doesn't have, and resolves with the products whose counts it didn't take. */
    async settle() {
      for (const productId of inState('waiting', 'failed')) fields.get(productId)!.send()
      await until(() => inState('saving', 'waiting').length).toBe(0)
      return inState('failed')
    },
  }
}

export type Counts = ReturnType<typeof useCounts>

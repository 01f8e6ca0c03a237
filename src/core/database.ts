import { createStore, get, promisifyRequest, set, update } from 'idb-keyval'

const kavoroApp = createStore('kavoroApp', 'backup')

/** The device's copy of what staff need while the service is away. Values are stored whole. */
export const backup = {
  get: <T>(key: string) => get<T>(key, kavoroApp),

  set: (key: string, value: unknown) => backup.setAll({ [key]: value }),

  /** Stores all values, or none of them if it fails. */
  setAll: (values: Record<string, unknown>): Promise<void> =>
    kavoroApp('readwrite', (store) => {
      for (const [key, value] of Object.entries(values)) store.put(value, key)
      store.transaction.commit?.() // a page that closes leaves the transaction no time to end by itself
      return promisifyRequest<void>(store.transaction)
    }),

  /** Another window may change the same value at this moment: this way neither change gets lost. */
  change: <T>(key: string, change: (stored: T | undefined) => T) => update<T>(key, change, kavoroApp),
}

/** What a device remembers, whoever works at it. */
export const devicePreferences = {
  get: <T>(key: string) => get<T>(key),
  set: (key: string, value: unknown) => set(key, value),
}

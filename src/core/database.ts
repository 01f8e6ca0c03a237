import { createStore, get, promisifyRequest, set, update } from 'idb-keyval'

const kavoroApp = createStore('kavoroApp', 'backup')

/** The device's copy of what staff need while the service is away. Values are stored whole. */
export const backup = {
  get: <T>(key: string) => get<T>(key, kavoroApp),

  set: (key: string, value: unknown): Promise<void> =>
    kavoroApp('readwrite', (store) => {
      store.put(value, key)
      store.transaction.commit?.() // a closing page gives it no time to end by itself
      return promisifyRequest<void>(store.transaction)
    }),

  /** For a value that another window may be changing, too: nobody's change gets lost. */
  change: <T>(key: string, change: (stored: T | undefined) => T) => update<T>(key, change, kavoroApp),
}

/** What a device remembers, whoever works at it. */
export const devicePreferences = {
  get: <T>(key: string) => get<T>(key),
  set: (key: string, value: unknown) => set(key, value),
}

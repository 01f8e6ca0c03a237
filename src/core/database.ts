import { createStore, get, set } from 'idb-keyval'

const kavoroApp = createStore('kavoroApp', 'backup')

/** The device's copy of what staff need while the service is away. Values are stored whole. */
export const backup = {
  get: <T>(key: string) => get<T>(key, kavoroApp),
  set: (key: string, value: unknown) => set(key, value, kavoroApp),
}

/** What a device remembers, whoever works at it. */
export const devicePreferences = {
  get: <T>(key: string) => get<T>(key),
  set: (key: string, value: unknown) => set(key, value),
}

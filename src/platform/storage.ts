const PREFIX = 'auth.'
const GONE = 'path=/; max-age=-1'

/** The browser's cookies by their plain names. */
export const cookies = {
  get(name: string): string | undefined {
    const found = document.cookie.split('; ').find((cookie) => cookie.startsWith(`${name}=`))
    return found && decode(found.slice(name.length + 1))
  },
  set(name: string, value: string) {
    document.cookie = `${name}=${encodeURIComponent(value)}; path=/; samesite=lax`
  },
  remove(name: string) {
    document.cookie = `${name}=; ${GONE}`
  },
}

function decode(value: string) {
  try {
    return decodeURIComponent(value)
  } catch {
    return value // written by somebody else
  }
}

const write = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

const json = /^(?:["[{].*|true|false|null|-?\d+(?:\.\d+)?(?:e[+-]?\d+)?)$/is

/** Tries only what looks like JSON: each failed try is slow, since the browser looks up where it happened. */
function read(stored: string) {
  if (!json.test(stored)) return stored
  try {
    return JSON.parse(stored)
  } catch {
    return stored
  }
}

/** What neither cookies nor local storage keep, on a device that refuses both. */
const state = new Map<string, unknown>()

/** Local storage can be full or forbidden. A choice is then not remembered, but nothing else fails. */
function local<Result>(use: (all: Storage) => Result): Result | undefined {
  try {
    return use(localStorage)
  } catch {
    return undefined
  }
}

/**
 * The device's small values: the session's token, the language, every screen's preferences.
 * Each lies in a cookie and in local storage; the cookie is read first, and a value of null removes the key.
 */
export const storage = {
  get<T>(key: string): T | undefined {
    const cookie = cookies.get(PREFIX + key)
    if (cookie !== undefined) return read(cookie)
    return storage.getLocal<T>(key) ?? (state.get(key) as T | undefined)
  },

  set<T>(key: string, value: T): T {
    if (value === null || value === undefined) {
      storage.remove(key)
      return value
    }
    const text = write(value)
    cookies.set(PREFIX + key, text)
    // Browsers drop a cookie above about 4 kB: an older, smaller one must not answer in its place.
    const hasCookie = cookies.get(PREFIX + key) === text
    if (!hasCookie) cookies.remove(PREFIX + key)
    storage.setLocal(key, value)
    // Only for a browser that keeps nothing. Otherwise this copy would stay when another tab removes the value.
    if (hasCookie || storage.getLocal(key) !== undefined) state.delete(key)
    else state.set(key, value)
    return value
  },

  getLocal<T>(key: string): T | undefined {
    const stored = local((all) => all.getItem(PREFIX + key)) ?? null
    return stored === null ? undefined : read(stored)
  },

  setLocal(key: string, value: unknown) {
    const name = PREFIX + key
    const isKept = value !== null && value !== undefined && local((all) => (all.setItem(name, write(value)), true))
    if (!isKept) local((all) => all.removeItem(name)) // there may be no room, and the older value is wrong
  },

  remove(key: string) {
    state.delete(key)
    cookies.remove(PREFIX + key)
    storage.setLocal(key, null)
  },

  /** Runs whenever another tab has changed a key. */
  onChange(key: string, run: () => void) {
    window.addEventListener('storage', (event) => {
      if (event.key === PREFIX + key) run()
    })
  },

  /** The stored value, else the default; either is written to every place again. */
  sync<T>(key: string, fallback?: T): T | undefined {
    const value = storage.get<T>(key) ?? fallback
    return value === undefined ? undefined : storage.set(key, value)
  },
}

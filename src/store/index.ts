import { defineStore } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import type { Insets } from '@/core/bridge'
import { http, path, type Answer } from '@/core/http'
import type { Gym } from './gyms'
import type { GymSettings } from './settings'

/** What the global search found; with a `header` it is the title of those that follow. */
export interface SearchResult {
  type: 'client' | 'ticket'
  id: number
  name: string
  header?: string
  card_number?: string | null
  email?: string | null
  /** The latest check-ins, the newest first. */
  pips?: { inout: 'in' | 'out' }[]
}

/** The flags that the whole application shares. */
export const useRoot = defineStore('index', () => ({
  windowSize: ref<{ x?: number; y?: number }>({}),
  /** The gym of the signed-in account. */
  myGym: shallowRef<Gym | null>(null),
  /** The signed-in copy of the gym's settings, typed: read them through the switches. */
  gymSettings: shallowRef<Partial<GymSettings>>({}),
  /** People are told of it only when it lasts. */
  socketConnected: ref(true),
  /** Pushes come at this very moment. */
  hearsPushes: ref(false),
  /** A connection attempt of the web socket has failed at least once. */
  socketConnectPerformed: ref(false),
  /** An operator of the service works in a gym as its owner. */
  impersonating: ref(false),
  gettingStarted: ref(false),
  switchingAccount: ref(false),
  /** Null outside the phone shell. */
  safeInsets: shallowRef<Insets | null>(null),
  /** The page header is in view; null before there was one. */
  floatingButton: ref<boolean | null>(null),
  /** The network plugin reports no connection, short drops left out. */
  isOffline: ref(false),

  searchGlobal: ([text]: [text: string]): Answer<{ result: SearchResult[] }> =>
    http.get(path`api/v2/manager/search?&search=${text}`),

  restartWebsockets: (): Answer => http.get('api/v2/manager/websockets/restart', { acts: true, harmless: true }),
}))

/** State that was loaded for the gym. It is empty again as soon as the signed-in account is another gym's. */
export function ofGym<Value>(empty: Value) {
  const root = useRoot()
  const state = shallowRef(empty)
  watch(
    () => root.myGym?.id,
    (_, former) => {
      if (former) state.value = empty // what came before the first gym was known is its own
    },
    { flush: 'sync' },
  )
  return state
}

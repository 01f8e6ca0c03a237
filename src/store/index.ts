import { defineStore } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import type { Insets } from '@/platform/bridge'
import { http, path, type Answer } from '@/platform/http'
import type { Gym } from './gyms'
import type { GymSettings } from './settings'

/** A result of the global search. With a `header` it is the title of the results that follow. */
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
  /** The gym's settings, as they come with the signed-in user. Read them through `useSwitches`. */
  gymSettings: shallowRef<Partial<GymSettings>>({}),
  /** Whether the web socket is connected. Stays true in a short interruption, which people needn't notice. */
  socketConnected: ref(true),
  /** Whether pushes arrive at this moment: false even in a short interruption. */
  hearsPushes: ref(false),
  /** A connection attempt of the web socket has failed at least once. */
  socketConnectPerformed: ref(false),
  /** An operator of the service works in a gym as its owner. */
  impersonating: ref(false),
  gettingStarted: ref(false),
  switchingAccount: ref(false),
  /** Null outside the phone shell. */
  safeInsets: shallowRef<Insets | null>(null),
  /** Whether the page header is in view; null before there was one. */
  floatingButton: ref<boolean | null>(null),
  /** The network plugin reports no connection, and that has lasted for a second. */
  isOffline: ref(false),

  searchGlobal: ([text]: [text: string]): Answer<{ result: SearchResult[] }> =>
    http.get(path`api/v2/manager/search?&search=${text}`),

  restartWebsockets: (): Answer => http.get('api/v2/manager/websockets/restart', { acts: true, harmless: true }),
}))

/** State that belongs to one gym. It is emptied as soon as the signed-in account belongs to another gym. */
export function ofGym<Value>(empty: Value) {
  const root = useRoot()
  const state = shallowRef(empty)
  watch(
    () => root.myGym?.id,
    (_, former) => {
      if (former) state.value = empty // data that came before the first gym was known belong to that gym
    },
    { flush: 'sync' },
  )
  return state
}

import { useEventListener } from '@vueuse/core'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { takeBack, tellFailure } from './failures'
import { http, isRefusal } from './http'
import { useRetry } from './retry'
import { isSame } from './utilities'

/** How long a value must rest before it is sent. */
const PAUSE = 500

/** None of them: the value is the one that was loaded. */
export type SaveState = 'waiting' | 'saving' | 'saved' | 'failed'

/** A closing page takes its requests along, except a `fetch` that is asked to outlive it. */
let outlives = false
http.interceptors.request.use(
  (request) => {
    request.adapter = [request.adapter ?? []].flat().reverse() // its last choice is `fetch`
    request.fetchOptions = { keepalive: true }
    return request
  },
  undefined,
  { runWhen: () => outlives },
)
function sendToOutlive<Answer>(send: () => Answer): Answer {
  outlives = true
  try {
    return send()
  } finally {
    outlives = false
  }
}

interface Options<Value> {
  /**
   * The value as the service has it. One that is loaded later is taken over unless the person's own is still on its
   * way: a refused one has to go.
   */
  source: () => Value
  save: (value: Value) => Promise<unknown>
  pause?: number
  /**
   * For what nobody can type again later, as a count at the shelf: it goes by itself once the service is back, and no
   * reload takes it away, not even a refused one. Its own mark tells of a failure, and nothing else does.
   */
  insists?: boolean
  /** What it refuses isn't sent, and counts as failed. */
  accepts?: (value: Value) => boolean
}

/**
 * A value that saves itself: once it has rested, and at once when its screen or the page closes. Every field of every
 * record has one of its own, so that no change waits for another or takes its place.
 */
export function useAutosave<Value>({
  source,
  save,
  pause = PAUSE,
  insists = false,
  accepts = () => true,
}: Options<Value>) {
  const value = shallowRef(source())
  const state = ref<SaveState>()
  let rest: ReturnType<typeof setTimeout>
  /** One after the other, or a slow older value would overwrite the newest. */
  let newest: Promise<unknown> = Promise.resolve()
  let isRefused = false
  let failure: unknown

  watch(
    () => ({ stored: source() }), // an object, since a reload counts also when it brings the same value
    ({ stored }) => {
      const isOver = (isRefused && !insists) || isSame(stored, value.value)
      if (state.value === 'failed' && isOver) state.value = undefined
      if (!state.value || state.value === 'saved') value.value = stored
    },
  )

  const retry = insists ? useRetry(() => void (state.value === 'failed' && send())) : undefined

  async function send(former: Promise<unknown> = newest) {
    clearTimeout(rest)
    if (!accepts(value.value)) return void (state.value = 'failed')
    state.value = 'saving'
    const sent = value.value
    const request = former.catch(() => {}).then(() => sendToOutlive(() => save(sent)))
    newest = request
    const outcome = await request.then(
      () => 'saved' as const,
      (error) => {
        isRefused = isRefusal(error)
        if (!insists) tellFailure((failure = error))
        return 'failed' as const
      },
    )
    if (request !== newest || state.value !== 'saving') return
    state.value = outcome
    if (outcome === 'saved') takeBack(failure)
    if (outcome === 'saved' || isRefused) retry?.done()
    else retry?.later()
  }

  const sendWaiting = (former?: Promise<unknown>) => {
    if (state.value === 'waiting') send(former)
  }
  onScopeDispose(sendWaiting)
  useEventListener(document, 'visibilitychange', () => sendWaiting()) // a phone may never bring the page back
  useEventListener('pagehide', () => sendWaiting(Promise.resolve())) // there is no time for the older ones

  return {
    get value() {
      return value.value
    },
    set value(changed) {
      value.value = changed
      state.value = 'waiting'
      clearTimeout(rest)
      rest = setTimeout(send, pause)
    },
    get state() {
      return state.value
    },
    /** Sends it without a further pause, or tries again after a failure. */
    send: () => send(),
  }
}

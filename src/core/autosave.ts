import { useEventListener } from '@vueuse/core'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { http, isRefusal } from '@/platform/http'
import { takeBack, tellFailure } from './failures'
import { useRetry } from './retry'
import { isSame } from './utilities'

/** How long a value must stay unchanged before it is sent. */
const PAUSE = 500

/** Undefined: the value is as it was loaded. */
export type SaveState = 'waiting' | 'saving' | 'saved' | 'failed'

/** When a page closes, the browser cancels its requests, except a `fetch` with `keepalive`. */
let mustOutlivePage = false
http.interceptors.request.use(
  (request) => {
    request.adapter = [request.adapter ?? []].flat().reverse() // `fetch` is the last one in the list
    request.fetchOptions = { keepalive: true }
    return request
  },
  undefined,
  { runWhen: () => mustOutlivePage },
)
function sendToOutlivePage<Answer>(send: () => Answer): Answer {
  mustOutlivePage = true
  try {
    return send()
  } finally {
    mustOutlivePage = false
  }
}

interface Options<Value> {
  /**
   * The value as the service has it. When it is loaded again it replaces the shown one, unless the person's change is
   * still being sent. A change that the service has refused is replaced, too.
   */
  source: () => Value
  save: (value: Value) => Promise<unknown>
  pause?: number
  /**
   * For what nobody can type again later, such as a count at the shelf: it is sent by itself once the service is back,
   * and stays on the screen even when it was refused. A failure is shown only at the field, and not in a notice.
   */
  insists?: boolean
  /** Checks a value before it is sent. If it gives false, the value isn't sent, and counts as failed. */
  accepts?: (value: Value) => boolean
}

/**
 * A value that saves itself: shortly after the last change, or at once when its screen or the page closes. Use one for
 * each field of each record, so that no change waits for another one or replaces it.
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
  let timer: ReturnType<typeof setTimeout>
  /** Requests go one after the other, or a slow older one would overwrite the newest value. */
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
    clearTimeout(timer)
    if (!accepts(value.value)) return void (state.value = 'failed')
    state.value = 'saving'
    const sent = value.value
    const request = former.catch(() => {}).then(() => sendToOutlivePage(() => save(sent)))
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
  useEventListener('pagehide', () => sendWaiting(Promise.resolve())) // there is no time to wait for older requests

  return {
    get value() {
      return value.value
    },
    set value(changed) {
      value.value = changed
      state.value = 'waiting'
      clearTimeout(timer)
      timer = setTimeout(send, pause)
    },
    get state() {
      return state.value
    },
    /** Sends the value at once, or once more after a failure. */
    send: () => send(),
  }
}

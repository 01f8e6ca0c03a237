import { useEventListener } from '@vueuse/core'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { tellFailure } from './failures'

/** How long a value must rest before it is sent. */
const PAUSE = 500

/** None of them: the value is the one that was loaded. */
export type SaveState = 'waiting' | 'saving' | 'saved' | 'failed'

interface Options<Value> {
  /** The value as the service has it. A later one is taken over unless the person's own isn't saved yet. */
  source: () => Value
  save: (value: Value) => Promise<unknown>
  pause?: number
}

/**
 * A value that saves itself: once it has rested, and at once when its screen closes. Every field of every record has
 * one of its own, so that no change waits for another or takes its place.
 */
export function useAutosave<Value>({ source, save, pause = PAUSE }: Options<Value>) {
  const value = shallowRef(source())
  const state = ref<SaveState>()
  let rest: ReturnType<typeof setTimeout>
  /** One after the other, or a slow older value would overwrite the newest. */
  let newest: Promise<unknown> = Promise.resolve()

  watch(source, (stored) => {
    if (!state.value || state.value === 'saved') value.value = stored
  })

  async function send() {
    clearTimeout(rest)
    state.value = 'saving'
    const sent = value.value
    const request = newest.catch(() => {}).then(() => save(sent))
    newest = request
    const outcome = await request.then(
      () => 'saved' as const,
      (error) => {
        tellFailure(error)
        return 'failed' as const
      },
    )
    if (request === newest && state.value === 'saving') state.value = outcome
  }

  const sendWaiting = () => {
    if (state.value === 'waiting') send()
  }
  onScopeDispose(sendWaiting)
  useEventListener(document, 'visibilitychange', sendWaiting) // a phone may never bring the page back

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
    /** Tries again after a failure. */
    send,
  }
}

import { until } from '@vueuse/core'
import { isAxiosError } from 'axios'
import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { isOutage, isUnanswered, preventsChange, statusOf } from '@/platform/http'
import { takeBack } from './failures'
import { useRetry } from './retry'
import { isSame } from './utilities'

/** Whether it is worth asking again later: the service failed, or was asked too often. */
export const isWorthRetrying = (error: unknown) => isOutage(error) || statusOf(error) === 429

interface Options<Question> {
  /** What `ask` is called with. When it changes, the data are loaded anew. While it is undefined, there are none. */
  question?: () => Question | undefined
  /**
   * Whether the old data stay until the new ones come. That is fine for the next page of a list, but never for figures
   * under another date. A function decides by the two questions.
   */
  keepsFormer?: boolean | ((asked: Question, former: Question) => boolean)
  /** For a typed question: how many milliseconds after its last change the data are loaded. */
  wait?: number
  onFailure?: (error: unknown) => void
}

/**
 * Loads what a screen shows: at once, whenever the question changes, and on `load()`. Answers can arrive in any order:
 * an answer to an older question is dropped. While the same question is asked again, the data stay, also when that fails.
 * After an outage it tries again by itself, and tells of the failure only once. When the screen closes, it stops.
 */
export function useLoad<Data, Question = true>(
  ask: (question: Question) => Promise<Data>,
  { question = () => true as Question, keepsFormer = false, wait = 0, onFailure }: Options<Question> = {},
) {
  const data = shallowRef<Data>()
  const failure = shallowRef<unknown>()
  const loading = ref(false)
  let newest = 0
  /** The request whose answer is shown. Answers to earlier ones are dropped. */
  let shown = 0
  /** The data answer an older question. */
  let isFormer = false
  let isOver = false

  /** Resolves with whether new data came. */
  const load = () => request()
  const retry = useRetry(() => request(true))

  let timer: ReturnType<typeof setTimeout>

  async function request(isRetry = false): Promise<boolean> {
    clearTimeout(timer)
    const asked = isOver ? undefined : question()
    if (asked === undefined) return false
    const mine = ++newest
    loading.value = true
    try {
      const answer = await ask(asked)
      if (mine < shown) return false
      shown = mine
      data.value = answer
      isFormer = false
      if (isUnanswered(failure.value)) takeBack(failure.value) // an error that has stopped a press stays: nothing was done
      failure.value = undefined
      retry.done()
      return true
    } catch (error) {
      if (mine !== newest) return false
      if (isFormer) data.value = undefined
      failure.value = error
      if (isOver) return false
      // Some questions are sent by POST. Without this mark, a missing answer would count as a change that may have been
      // made: all lists would load again, this one too, and so on.
      if (isAxiosError(error) && error.config) error.config.changesNothing = true
      if (isWorthRetrying(error)) retry.later()
      if (!isRetry || !isWorthRetrying(error)) onFailure?.(error)
      return false
    } finally {
      if (mine === newest) loading.value = false
    }
  }

  watch(
    question,
    (asked, former) => {
      clearTimeout(timer)
      retry.done()
      shown = ++newest
      isFormer = true
      loading.value = false
      failure.value = undefined
      const isKept = typeof keepsFormer === 'function' ? asked && former && keepsFormer(asked, former) : keepsFormer
      if (!isKept || asked === undefined) data.value = undefined
      if (!wait || asked === undefined || former === undefined) return load()
      loading.value = true
      timer = setTimeout(load, wait)
    },
    { immediate: true },
  )

  onScopeDispose(() => {
    isOver = true
    clearTimeout(timer)
  }, true)

  return {
    get data() {
      return data.value
    },
    /**
     * For changes that the screen makes itself. An answer that is on its way may not contain them yet, so the data are
     * then loaded once more.
     */
    set data(changed) {
      data.value = changed
      if (!loading.value) return
      shown = newest + 1
      load()
    },
    get loading() {
      return loading.value
    },
    /** Why the newest request failed. */
    get failure() {
      return failure.value
    },
    load,
    /**
     * For a change that must not be made with old data. Resolves when the data are at least as new as this call, and
     * throws when they can't be loaded.
     */
    async renew() {
      await load()
      await until(loading).toBe(false)
      if (failure.value) throw preventsChange(failure.value)
    },
  }
}

/**
 * A `question` of several values that are put together anew each time. It stays the same object while they are the same,
 * since another object would load the data again.
 */
export function steadyQuestion<Question>(ask: (former?: Question) => Question) {
  const steady = computed<Question>((former) => {
    const next = ask(former)
    return former !== undefined && isSame(next, former) ? former : next
  })
  return () => steady.value
}

/** Loads what a dialog shows, each time it opens. The data stay while it fades out. */
export function useLoadAtOpening<Data>(
  isOpen: () => boolean,
  ask: () => Promise<Data>,
  onFailure?: (error: unknown) => void,
) {
  const opening = shallowRef<object>()
  watch(isOpen, (opens) => opens && (opening.value = {}), { immediate: true })
  return useLoad(ask, { question: () => opening.value, onFailure })
}

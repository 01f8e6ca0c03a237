import { until } from '@vueuse/core'
import { isAxiosError } from 'axios'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { takeBack } from './failures'
import { isOutage, statusOf } from './http'
import { useRetry } from './retry'

/** The service failed, or was asked too often: what was asked for is there, and comes later. */
export const isOwed = (error: unknown) => isOutage(error) || statusOf(error) === 429

interface Options<Question> {
  /** What is asked. A change asks anew; while it gives undefined, nothing is asked and there is no data. */
  question?: () => Question | undefined
  /**
   * Rows of a list may stay until those of the next page or search come, or fail to. Figures under a date may not: a
   * list that has both tells by the two questions.
   */
  keepsFormer?: boolean | ((asked: Question, former: Question) => boolean)
  /** For what is typed: a changed question is asked once it has rested for so many milliseconds. */
  wait?: number
  onFailure?: (error: unknown) => void
}

/**
 * Loads what a screen shows: at once, whenever the question changes, and on `load()`. The newest question wins: late
 * answers to older ones are dropped. A reload leaves the data in place until the new ones come, also when it fails.
 * What the service owes is asked again by itself, and its failure told only once. Once the screen is gone, nothing more
 * is asked or told.
 */
export function useLoad<Data, Question = true>(
  ask: (question: Question) => Promise<Data>,
  { question = () => true as Question, keepsFormer = false, wait = 0, onFailure }: Options<Question> = {},
) {
  const data = shallowRef<Data>()
  const failure = shallowRef<unknown>()
  const loading = ref(false)
  let newest = 0
  /** The request whose answer is shown; those before it come too late. */
  let shown = 0
  /** The data answer an older question. */
  let isFormer = false
  let isOver = false

  /** Resolves with whether new data came. */
  const load = () => request()
  const retry = useRetry(() => request(true))

  let rest: ReturnType<typeof setTimeout>

  async function request(isRetry = false): Promise<boolean> {
    clearTimeout(rest)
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
      takeBack(failure.value)
      failure.value = undefined
      retry.done()
      return true
    } catch (error) {
      if (mine !== newest) return false
      if (isFormer) data.value = undefined
      failure.value = error
      if (isOver) return false
      // Also when it is a POST: a change in doubt has everything load anew, which would fail the same way, on and on.
      if (isAxiosError(error) && error.config) error.config.changesNothing = true
      if (isOwed(error)) retry.later()
      if (!isRetry || !isOwed(error)) onFailure?.(error)
      return false
    } finally {
      if (mine === newest) loading.value = false
    }
  }

  watch(
    question,
    (asked, former) => {
      clearTimeout(rest)
      retry.done()
      shown = ++newest
      isFormer = true
      loading.value = false
      failure.value = undefined
      const isKept = typeof keepsFormer === 'function' ? asked && former && keepsFormer(asked, former) : keepsFormer
      if (!isKept || asked === undefined) data.value = undefined
      if (!wait || asked === undefined || former === undefined) return load()
      loading.value = true
      rest = setTimeout(load, wait)
    },
    { immediate: true },
  )

  onScopeDispose(() => {
    isOver = true
    clearTimeout(rest)
  }, true)

  return {
    get data() {
      return data.value
    },
    /** For what changed on the screen itself. An answer that is on its way may not know it: it is dropped, and asked for again. */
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
    /** Resolves when the data are as new as this call, also by a still newer one; throws why they aren't. */
    async renew() {
      await load()
      await until(loading).toBe(false)
      if (failure.value) throw failure.value
    },
  }
}

/** Loads what a dialog shows, anew each time it opens. It stays while the dialog fades. */
export function useLoadAtOpening<Data>(
  isOpen: () => boolean,
  ask: () => Promise<Data>,
  onFailure?: (error: unknown) => void,
) {
  const opening = shallowRef<object>()
  watch(isOpen, (opens) => opens && (opening.value = {}), { immediate: true })
  return useLoad(ask, { question: () => opening.value, onFailure })
}

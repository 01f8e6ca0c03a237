import { until } from '@vueuse/core'
import { onScopeDispose, reactive, shallowReactive } from 'vue'
import { config } from '@/platform/config'

/** The router notes here whether a page is still loading or could not be opened, and the frame shows it. */
export const navigation = reactive<{
  loading: boolean
  broken: boolean
  failure: { status: number; message: string; path: string } | null
  /** Somebody else is signed in now: the page loads anew without asking about typed text. */
  startsAfresh: boolean
}>({ loading: false, broken: false, failure: null, startsAfresh: false })

const lasting = shallowReactive(new Set<() => boolean>())
const isLasting = () => [...lasting].some((mustStay) => mustStay())
/**
 * When somebody changes the gym in one tab, the others load anew. While `mustStay`, this one waits: it shows something
 * that can't be shown again, such as a new key.
 */
export function useOutlasts(mustStay: () => boolean) {
  lasting.add(mustStay)
  onScopeDispose(() => lasting.delete(mustStay))
}

/**
 * Loads the client anew, so that nothing of the former person or gym is left. The promise never resolves: the page
 * closes first.
 */
export async function startAfresh(isSamePerson = false): Promise<never> {
  if (isSamePerson) await until(isLasting).toBe(false)
  navigation.startsAfresh = true
  location.replace(config._app.basePath)
  return new Promise(() => {})
}

import { until } from '@vueuse/core'
import { onScopeDispose, reactive, shallowReactive } from 'vue'
import { config } from './config'

/** What the frame shows of a navigation: that it takes a while, or that no page came of it. The router writes it. */
export const navigation = reactive<{
  loading: boolean
  broken: boolean
  failure: { status: number; message: string; path: string } | null
  /** Whoever was here has gone: nothing of theirs holds the page. */
  startsAfresh: boolean
}>({ loading: false, broken: false, failure: null, startsAfresh: false })

const lasting = shallowReactive(new Set<() => boolean>())
const isLasting = () => [...lasting].some((isSo) => isSo())
/** What nobody could read again outlasts that the same person works elsewhere now, in another tab. */
export function useOutlasts(isSo: () => boolean) {
  lasting.add(isSo)
  onScopeDispose(() => lasting.delete(isSo))
}

/** Loads the client anew, so that nothing of the former person or gym is left. Whoever waits for it waits for good. */
export async function startAfresh(isSamePerson = false): Promise<never> {
  if (isSamePerson) await until(isLasting).toBe(false)
  navigation.startsAfresh = true
  location.replace(config._app.basePath)
  return new Promise(() => {})
}

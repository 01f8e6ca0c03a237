import { reactive } from 'vue'
import { config } from './config'

/** What the frame shows of a navigation: that it takes a while, or that no page came of it. The router writes it. */
export const navigation = reactive<{
  loading: boolean
  broken: boolean
  failure: { status: number; message: string; path: string } | null
  /** Whoever was here has gone: nothing of theirs holds the page. */
  startsAfresh: boolean
}>({ loading: false, broken: false, failure: null, startsAfresh: false })

/** Loads the client anew, so that nothing of the former person or gym is left. Whoever waits for it waits for good. */
export function startAfresh(): Promise<never> {
  navigation.startsAfresh = true
  location.replace(config._app.basePath)
  return new Promise(() => {})
}

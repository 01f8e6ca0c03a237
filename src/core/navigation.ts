import { reactive } from 'vue'
import { config } from './config'

/** What the frame shows of a navigation: that it takes a while, or that no page came of it. The router writes it. */
export const navigation = reactive<{
  loading: boolean
  broken: boolean
  failure: { status: number; message: string; path: string } | null
}>({ loading: false, broken: false, failure: null })

/** Loads the client anew, so that nothing of the former person or gym is left. Whoever waits for it waits for good. */
export function startAfresh(): Promise<never> {
  location.replace(config._app.basePath)
  return new Promise(() => {})
}

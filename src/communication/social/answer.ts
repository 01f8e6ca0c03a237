import { AxiosError } from 'axios'
import type { OnlineAnswer } from '@/store/social'

/** Without a network the store asks nothing, and resolves with nothing: for a screen that is a failure like any other. */
export async function answerOf<Body>(request: OnlineAnswer<Body>): Promise<Body> {
  const response = await request
  if (!response) throw new AxiosError('Offline', AxiosError.ERR_NETWORK)
  return response.data
}

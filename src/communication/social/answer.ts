import { AxiosError } from 'axios'
import type { OnlineAnswer } from '@/store/social'

/**
 * Without a network the store sends nothing, and resolves with undefined. This turns that into an error, so that
 * screens treat it like any other failure.
 */
export async function answerOf<Body>(request: OnlineAnswer<Body>): Promise<Body> {
  const response = await request
  if (!response) throw new AxiosError('Offline', AxiosError.ERR_NETWORK)
  return response.data
}

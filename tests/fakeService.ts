import { AxiosError, AxiosHeaders, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'
import { http } from '@/platform/http'

export type Reply = { status?: number; data?: unknown; headers?: Record<string, string> } | 'silence'
type Answer = Reply | ((request: Request) => Reply | Promise<Reply>)

export interface Request {
  /** The method and the path as the client wrote it. */
  call: string
  body: unknown
  headers: AxiosHeaders
}

const bodyOf = ({ data }: InternalAxiosRequestConfig) =>
  typeof data === 'string' ? JSON.parse(data) : data instanceof URLSearchParams ? String(data) : data

const describe = (config: InternalAxiosRequestConfig): Request => ({
  call: `${config.method!.toUpperCase()} ${http.getUri(config).replace('http://localhost:3000/', '')}`,
  body: bodyOf(config),
  headers: config.headers,
})

/**
 * Answers the client's requests within a unit test: `fakeService({ 'GET api/v2/user': { data: { user } } })`.
 * Gives the list of what was sent. A call without an answer here fails the request, and so shows in the test.
 */
export function fakeService(answers: Record<string, Answer>) {
  const sent: Request[] = []
  http.defaults.adapter = async (config) => {
    const request = describe(config)
    sent.push(request)

    const answer = answers[request.call]
    if (!answer) throw new Error(`No answer to ${request.call}`)
    const reply = typeof answer === 'function' ? await answer(request) : answer
    if (reply === 'silence') throw new AxiosError('Network Error', 'ERR_NETWORK', config)

    const { status = 200, data = {}, headers = {} } = reply
    const response: AxiosResponse = { status, statusText: '', data, headers, config }
    if (status >= 400) throw new AxiosError(`Status ${status}`, 'ERR_BAD_REQUEST', config, null, response)
    return response
  }
  return sent
}

/** The first request that a store action sends: `await requestOf(() => useSuppliers().deleteSupplier([3]))`. */
export async function requestOf(act: () => Promise<unknown>): Promise<Omit<Request, 'headers'>> {
  const sent: Request[] = []
  http.defaults.adapter = async (config) => {
    sent.push(describe(config))
    return { status: 200, statusText: '', data: {}, headers: {}, config }
  }
  await act().catch(() => {}) // the answer is empty, and some actions read it
  return { call: sent[0]!.call, body: sent[0]!.body }
}

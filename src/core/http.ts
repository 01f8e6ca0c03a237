import axios, { AxiosError, isAxiosError, type AxiosRequestConfig, type AxiosResponse } from 'axios'
import { bus, type MessageLists } from './bus'
import { serviceUrl } from './config'
import { isOnline } from './network'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** A POST that only asks: it must bring something, and without an answer there is nothing to check. */
    changesNothing?: boolean
    /** No POST, and yet each time it does something anew: a door opens, an account is paid. */
    acts?: boolean
    /** A second try only does the same once more, as marking something as read: nobody has to check before it. */
    harmless?: boolean
    /** Sent once more, since the first one was surely not carried out. */
    isRepeated?: boolean
    /** It went out while there was a network. */
    hasLeft?: boolean
    /** What happens when no answer comes for a while. */
    silence?: ReturnType<typeof setTimeout>
  }
}

/** How long an answer may take; a file may take longer. */
const PATIENCE = 60_000
export const PATIENCE_WITH_FILES = 10 * 60_000
/** After so long somebody looks whether the service is there at all. */
const SILENCE = 10_000

/** What every store action returns: the whole response, whose body the screens read as `data`. */
export type Answer<Body = unknown> = Promise<AxiosResponse<Body>>

/** The body of most changes. The screens hand the messages to the notifier. */
export interface Messages {
  messages?: string[][]
}

/** Something to choose by its name. */
export interface Option {
  id: number
  name: string
}

/** The service's own requests. Nothing here caches, merges or repeats: some GETs of the service act. */
export const http = axios.create({
  baseURL: serviceUrl,
  timeout: PATIENCE,
  headers: { common: { Accept: 'application/json, text/plain, */*' } },
  withCredentials: true,
  withXSRFToken: true,
})

/** A multipart form; the browser writes the header with its boundary. */
export const multipart = { headers: { 'Content-Type': 'multipart/form-data' }, timeout: PATIENCE_WITH_FILES }
/** One that only asks: whoever wrote the text waits for it. */
export const multipartQuestion = { ...multipart, timeout: PATIENCE, changesNothing: true }

type Segment = string | number | null | undefined

/** Builds a path, percent-encoding each value, so that none can leave its segment or its place in the query. */
export function path(texts: TemplateStringsArray, ...values: Segment[]): string {
  let built = texts[0]!
  values.forEach((value, index) => {
    const text = String(value)
    if (!built.includes('?') && (text === '.' || text === '..')) throw new Error(`Not a path segment: ${text}`)
    built += encodeURIComponent(text) + texts[index + 1]
  })
  return built
}

/** The values of a body in the order of its keys, as a store action takes them. */
export type Values<Body, Keys extends readonly (keyof Body)[]> = { [Index in keyof Keys]: Body[Keys[Index]] }

type Forgotten<Body, Keys extends readonly (keyof Body)[]> =
  Exclude<keyof Body, Keys[number]> extends never ? unknown : { forgotten: Exclude<keyof Body, Keys[number]> }

/**
 * The keys of a body in the order in which an action takes its values. One that is left out would be lost on the way to
 * the service without a word, so that it fails to compile here. What is left out on purpose is omitted from the body:
 * `keysOf<Omit<Body, 'id'>>()([…])`.
 */
export const keysOf =
  <Body>() =>
  <const Keys extends readonly (keyof Body)[]>(keys: Keys & Forgotten<Body, Keys>): Keys =>
    keys

/** The body of a request from its values. An absent value leaves its key out, null goes as null. */
export const bodyOf = (keys: readonly PropertyKey[], values: readonly unknown[]): Record<string, unknown> =>
  Object.fromEntries(keys.map((key, index) => [key, values[index]]))

/** What an action that takes its values in the order of the keys gets from a record, for instance a form's. */
export const valuesOf = <Body, const Keys extends readonly (keyof Body)[]>(keys: Keys, record: Body) =>
  keys.map((key) => record[key]) as unknown as Values<Body, Keys>

/** A number as staff type it: the first comma becomes the decimal point. */
export const point = <Value>(value: Value) => (typeof value === 'string' ? value.replace(',', '.') : value)

/** The request didn't go out, since whoever asked for it isn't signed in any more. */
export class SignedOut extends Error {
  constructor(
    message: string,
    readonly config: AxiosRequestConfig,
  ) {
    super(message)
  }
}

/** The status of a failed request: 599 when no answer came, undefined when the error is not the service's at all. */
export const statusOf = (error: unknown): number | undefined =>
  isAxiosError(error) ? (error.response?.status ?? 599) : undefined

/** A part of the client that comes when it is needed didn't. */
export const isMissingScript = (error: unknown) =>
  error instanceof Error && /dynamically imported module|module script|preload CSS/i.test(error.message)

/** No answer, or a status from 500 up: the service failed, whatever was asked of it. */
export const isOutage = (error: unknown) => (statusOf(error) ?? 0) >= 500 || isMissingScript(error)

/**
 * The service has looked and says no. Without an answer or the right to ask, with a session's secret that has run out, or
 * asked too often, nothing is known.
 */
export const isRefusal = (error: unknown) =>
  (statusOf(error) ?? 500) < 500 && ![401, 403, 419, 429].includes(statusOf(error)!)

/** The messages of a refusal, for the notifier. Some refusals have just one, and no field that it belongs to. */
export function errorsOf(error: unknown): MessageLists | undefined {
  const { errors, message } = (isAxiosError(error) && error.response?.data) || {}
  return errors ?? (message && typeof message === 'string' && isRefusal(error) ? [[message]] : undefined)
}

export const errorCodeOf = (error: unknown): number | undefined =>
  isAxiosError(error) ? error.response?.data?.error_code : undefined

/** Why the operator of a benefit card refuses it, as a code. */
export const refusalCodeOf = (error: unknown): string | undefined =>
  isAxiosError(error) ? error.response?.data?.error : undefined

const isQuestion = ({ method, acts, changesNothing }: AxiosRequestConfig) =>
  changesNothing || (method === 'get' && !acts)

/** Something can't be shown. Nothing that anybody did has failed. */
export const isUnanswered = (error: unknown) =>
  (isAxiosError(error) || error instanceof SignedOut) && isQuestion(error.config ?? {})

/**
 * A change without an answer, also behind a gateway: the service may have got it and carried it out. With 500 it broke
 * down on the way, perhaps after the sale.
 */
export function mayHaveArrived(error: unknown) {
  if (!isAxiosError(error) || !error.config) return false
  return error.config.hasLeft === true && !isQuestion(error.config) && [500, 502, 504, 599].includes(statusOf(error)!)
}

/** Whoever tries such a change again may sell or send it twice. What is written over or removed is so only once. */
export function mayHappenTwice(error: unknown) {
  if (!isAxiosError(error) || !mayHaveArrived(error)) return false
  const { method, acts, harmless } = error.config!
  return (method === 'post' || acts === true) && !harmless
}

/** The service may be down or the sign-in over: whoever shows the signed-in user looks. */
const look = () => bus.emit('fetchLoggedUser')

/** Or the beginning of an answer that broke off. */
const isPage = (data: unknown) => typeof data === 'string' && /^\s*[<{[]/.test(data)

/**
 * Something answers in the service's place with status 200: a proxy with its page, or half an answer comes. A question
 * always brings something; a change may be answered by nothing or a bare word.
 */
const isForeign = ({ config, data }: AxiosResponse) =>
  !config.responseType && (isPage(data) || (typeof data === 'string' && isQuestion(config)))

const outage = (status: number, answer: AxiosResponse) => {
  const { config, request } = answer
  return new AxiosError('Not the service', AxiosError.ERR_BAD_RESPONSE, config, request, { ...answer, status })
}

http.interceptors.response.use(
  (response) => {
    if (isForeign(response)) throw outage(502, response)
    return response
  },
  (error: unknown) => {
    // A firewall lets nothing through. The service itself says in JSON that somebody isn't signed in, or may not.
    const isBarred = isAxiosError(error) && [401, 403].includes(statusOf(error)!) && isPage(error.response!.data)
    throw isBarred ? outage(503, error.response!) : error
  },
)

http.interceptors.request.use((request) => {
  request.hasLeft = isOnline.value
  request.silence = setTimeout(look, SILENCE)
  return request
})
http.interceptors.response.use(
  (response) => {
    clearTimeout(response.config.silence)
    return response
  },
  (error: unknown) => {
    if (isAxiosError(error)) clearTimeout(error.config?.silence)
    const status = statusOf(error)
    if (status && (status > 500 || status === 401 || status === 403)) look()
    return Promise.reject(error)
  },
)

import axios, { AxiosError, isAxiosError, type AxiosRequestConfig, type AxiosResponse } from 'axios'
import { bus, type MessageLists } from './bus'
import { serviceUrl } from './config'
import { isOnline } from './network'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** This POST only asks for data. People needn't check anything when no answer comes, and an answer is never empty. */
    changesNothing?: boolean
    /** This GET, PUT or DELETE does something anew each time, such as opening a door or paying an account. */
    acts?: boolean
    /** Sending it twice does no harm, as when something is marked as read: nobody has to check before they try again. */
    harmless?: boolean
    /** It was asked right before a change, which isn't made when this fails. */
    precedesChange?: boolean
    /** This is the second try, after the service had refused the first one because its CSRF token was too old. */
    isRepeated?: boolean
    /** There was a network when it was sent, so the service may have got it. */
    hasLeft?: boolean
    /** The timer that checks, when no answer comes for a while, whether the service is down. */
    silence?: ReturnType<typeof setTimeout>
  }
}

/** How long an answer may take; a file may take longer. */
const PATIENCE = 60_000
export const PATIENCE_WITH_FILES = 10 * 60_000
/** After so long without an answer, the client checks whether the service is down. */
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

/** Calls the service. Answers are never cached and equal requests never merged, since some GETs open a door. */
export const http = axios.create({
  baseURL: serviceUrl,
  timeout: PATIENCE,
  headers: { common: { Accept: 'application/json, text/plain, */*' } },
  withCredentials: true,
  withXSRFToken: true,
})

/** A multipart form; the browser writes the header with its boundary. */
export const multipart = { headers: { 'Content-Type': 'multipart/form-data' }, timeout: PATIENCE_WITH_FILES }
/** A multipart form that changes nothing. Somebody waits for its answer, so it gets no longer than other requests. */
export const multipartQuestion = { ...multipart, timeout: PATIENCE, changesNothing: true }

type Segment = string | number | null | undefined

/** Builds a path and percent-encodes each value: one with a slash or a question mark would lead to another address. */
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
 * The keys of a body in the order in which an action takes its values. A key that is missing in the list would never be
 * sent, and nobody would notice, so it fails to compile. To leave one out on purpose, omit it from the body's type:
 * `keysOf<Omit<Body, 'id'>>()([…])`.
 */
export const keysOf =
  <Body>() =>
  <const Keys extends readonly (keyof Body)[]>(keys: Keys & Forgotten<Body, Keys>): Keys =>
    keys

/**
 * The body of a request from its values. An absent value leaves its key out, null goes as null. A value without a key
 * fails to compile: it would never be sent.
 */
export const bodyOf = <const Values extends readonly unknown[]>(
  keys: { readonly [Index in keyof Values]: PropertyKey },
  values: Values,
): Record<string, unknown> => Object.fromEntries(keys.map((key, index) => [key, values[index]]))

/** Lists the values of a record, for instance a form's, in the order of the keys, as an action takes them. */
export const valuesOf = <Body, const Keys extends readonly (keyof Body)[]>(keys: Keys, record: Body) =>
  keys.map((key) => record[key]) as unknown as Values<Body, Keys>

/** What stands for a value that a record lacks. A list's only entry does so for each of its records. */
export type Blank<Part> = Part extends readonly (infer Item)[]
  ? [] | [Blank<Item>]
  : Part extends object
    ? { [Key in keyof Part]?: Blank<NonNullable<Part[Key]>> }
    : Part

/** Completes a record: older ones lack what was added to the service later. */
export function complete<Part>(part: Part, blank: Blank<Part>): Part {
  if (Array.isArray(blank)) {
    const [item] = blank
    return (item && Array.isArray(part) ? part.map((one) => complete(one, item)) : (part ?? [])) as Part
  }
  if (typeof blank !== 'object') return part ?? (blank as Part)
  const values = Object.entries(blank as object).map(([key, value]) => [
    key,
    complete(part?.[key as keyof Part], value as never),
  ])
  return { ...part, ...Object.fromEntries(values) }
}

/** An answer whose records are complete: `completed(http.get(…), { cards: [{ products: [] }] })`. */
export async function completed<Body>(request: Answer<Body>, blank: Blank<Body>): Answer<Body> {
  const answer = await request
  return { ...answer, data: complete(answer.data, blank) }
}

/** A number as staff type it: the first comma becomes the decimal point. */
export const withPoint = <Value>(value: Value) => (typeof value === 'string' ? value.replace(',', '.') : value)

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

/** Whether a script or style sheet of the client, which is fetched only when it is needed, couldn't be loaded. */
export const isMissingScript = (error: unknown) =>
  error instanceof Error && /dynamically imported module|module script|preload CSS/i.test(error.message)

/** No answer, or a status from 500 up: the service failed, whatever was asked of it. */
export const isOutage = (error: unknown) => (statusOf(error) ?? 0) >= 500 || isMissingScript(error)

/**
 * Whether the service has looked at the request itself and refuses it. That isn't known when no answer came, when the
 * person may not ask or is signed out, when the CSRF token was too old, or after too many requests.
 */
export const isRefusal = (error: unknown) =>
  (statusOf(error) ?? 500) < 500 && ![401, 403, 419, 429].includes(statusOf(error)!)

/** The messages of a refusal, for the notifier. Some refusals have a single message that belongs to no field. */
export function errorsOf(error: unknown): MessageLists | undefined {
  const { errors, message } = (isAxiosError(error) && error.response?.data) || {}
  return errors ?? (message && typeof message === 'string' && isRefusal(error) ? [[message]] : undefined)
}

export const errorCodeOf = (error: unknown): number | undefined =>
  isAxiosError(error) ? error.response?.data?.error_code : undefined

/** Why the company behind a benefit card refuses the card, as a code. */
export const refusalCodeOf = (error: unknown): string | undefined =>
  isAxiosError(error) ? error.response?.data?.error : undefined

const isQuestion = ({ method, acts, changesNothing }: AxiosRequestConfig) =>
  changesNothing || (method === 'get' && !acts)

const isOfRequest = (error: unknown) => isAxiosError(error) || error instanceof SignedOut

/** Notes that a change isn't made because the question right before it has failed. People then read that. */
export function preventsChange(error: unknown) {
  if (isOfRequest(error) && error.config) error.config.precedesChange = true
  return error
}

/** Whether only the loading of data has failed, and nothing that anybody did. */
export const isUnanswered = (error: unknown) =>
  isOfRequest(error) && isQuestion(error.config ?? {}) && !error.config?.precedesChange

/** 500: the service broke down, perhaps after the sale. 599: no answer came. The others come from a gateway before it. */
const unknownOutcomes = [500, 502, 504, 520, 522, 524, 599]

/**
 * Whether a change may have been made although no answer came: the service may have got the request and carried it out.
 */
export function mayHaveArrived(error: unknown) {
  if (!isAxiosError(error) || !error.config) return false
  return error.config.hasLeft === true && !isQuestion(error.config) && unknownOutcomes.includes(statusOf(error)!)
}

/** Whether a second try could sell or send something twice. Overwriting or removing a record twice does no harm. */
export function mayHappenTwice(error: unknown) {
  if (!isAxiosError(error) || !mayHaveArrived(error)) return false
  const { method, acts, harmless } = error.config!
  return (method === 'post' || acts === true) && !harmless
}

/** Whether a change was refused because a colleague has removed the record meanwhile. */
export const isGone = (error: unknown) =>
  isAxiosError(error) && !isUnanswered(error) && [404, 410].includes(statusOf(error)!)

/** The service may be down, or the person signed out. Loading the signed-in user anew shows which. */
const checkSession = () => bus.emit('fetchLoggedUser')

/** Whether an answer is a web page, or the first half of some JSON. Whole JSON has been parsed, and is no text here. */
const isPage = (data: unknown) => typeof data === 'string' && /^\s*[<{[]/.test(data)

/**
 * Whether an answer with status 200 isn't the service's, but for instance the page of a proxy, or only half of it came.
 * The service answers a question always with JSON; its answer to a change may be empty or a single word.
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
    // A 401 or 403 with a web page comes from a firewall: the service itself answers in JSON. It counts as an outage,
    // or people would be signed out.
    const isBarred = isAxiosError(error) && [401, 403].includes(statusOf(error)!) && isPage(error.response!.data)
    if (isBarred) throw outage(503, error.response!)
    // A gateway has given up waiting, which is no refusal by the service.
    const isGivenUp = isAxiosError(error) && [408, 499].includes(statusOf(error)!)
    throw isGivenUp ? outage(504, error.response!) : error
  },
)

/** How long lists may take, on a slow line, to show what one has just changed. */
const RELOADING = 5_000
/** What was changed here lately: when the service had done it, by the address. */
export const ownChanges = new Map<string, number>()

/**
 * Whether a record that differs from the screen was probably changed by the same person, right before this. `record` is
 * the part of the address that its changes have in common, such as "clients/5/".
 */
export const hasJustChanged = (record: string) =>
  [...ownChanges].some(([url, at]) => url.includes(record) && Date.now() - at < RELOADING)

http.interceptors.response.use(
  (response) => {
    if (isQuestion(response.config)) return response
    for (const url of ownChanges.keys()) if (!hasJustChanged(url)) ownChanges.delete(url)
    ownChanges.set(response.config.url!, Date.now())
    return response
  },
  (error: unknown) => {
    if (mayHaveArrived(error)) ownChanges.clear() // people have to see what became of it before they try again
    throw error
  },
)

/** How far the service's clock is ahead of the device's, in milliseconds. */
let ahead = 0
/** The time by the service's clock, since that of a device may be wrong. */
export const serviceTime = () => Date.now() + ahead

http.interceptors.request.use((request) => {
  request.hasLeft = isOnline.value
  request.silence = setTimeout(checkSession, SILENCE)
  return request
})
http.interceptors.response.use(
  (response) => {
    clearTimeout(response.config.silence)
    const time = Date.parse(response.headers.date)
    if (time) ahead = time - Date.now()
    return response
  },
  (error: unknown) => {
    if (isAxiosError(error)) clearTimeout(error.config?.silence)
    const status = statusOf(error)
    if (status && (status > 500 || status === 401 || status === 403)) checkSession()
    return Promise.reject(error)
  },
)

import { isAxiosError } from 'axios'
import { bus, type MessageLists } from '@/platform/bus'
import {
  errorCodeOf,
  errorsOf,
  isGone,
  isMissingScript,
  isOutage,
  isUnanswered,
  mayHappenTwice,
  mayHaveArrived,
  SignedOut,
  statusOf,
} from '@/platform/http'
import { hasText, t, type TextKey } from '@/platform/texts'
import { outageText } from './outage'
import { identityOf } from './utilities'
import { isOutdated } from './version'

/** The gym's point of sale refuses with a code. Some of the codes have a text. */
function codeText(error: unknown) {
  const key = `dotypos_messages.${errorCodeOf(error)}`
  return hasText(key) ? t(key) : undefined
}

/** A script is missing because a new build has replaced it, or because the network failed. */
async function tellMissingScript() {
  const reason = (await isOutdated()) ? t('new_web_version_is_available') : outageText()
  bus.emit('notifyActionError', [[reason]])
}

/** The client itself refuses to do something. The message is what people read. */
export class Refusal extends Error {
  constructor(reason?: string | null) {
    super(reason ?? '')
  }
}

/** Nobody is signed in any more. A wrong password has the same status, but is no such case. */
const isSignedOut = (error: unknown) =>
  error instanceof SignedOut || (isAxiosError(error) && statusOf(error) === 401 && !error.config?.changesPerson)

function reasonOf(error: unknown, refusal?: TextKey) {
  if (error instanceof Refusal) return error.message
  // People read it on the sign-in page, and have to know whether the sale was made.
  if (isSignedOut(error)) return t(isUnanswered(error) ? 'you_were_signed_out' : 'you_were_signed_out_nothing_was_sold')
  if (isOutage(error)) return outageText()
  return refusal ? t(refusal) : codeText(error)
}

/** Neither the service nor the client has refused it: there is a fault in the client. */
const isFault = (error: unknown) =>
  statusOf(error) === undefined && !(error instanceof Refusal || error instanceof SignedOut)

/** Trying again doesn't help when the owner hasn't allowed it, or a file is too large: the message has to say that. */
function lastingReason(error: unknown) {
  if (statusOf(error) === 403) return [[t('you_have_no_permission_for_this')]]
  return statusOf(error) === 413 ? [[t('your_maximum_files_size_has_been_exceeded')]] : undefined
}

/** The error behind each notice, to remove the notice once a second try has gone well. */
const causes = new WeakMap<MessageLists, unknown>()
export const causeOf = (messages: MessageLists) => causes.get(messages)

/** Removes the notice about an error, since a second try has gone well. */
export const takeBack = (error: unknown) => void (error && bus.emit('overcome', error))

/**
 * For what is tried again: `attempt(what, act)` resolves with whether it went well, and tells people of a failure. The
 * notice about it goes with the next try of the same, since two reasons would outlive a third one.
 */
export function useAttempts() {
  const failures = new Map<unknown, unknown>()
  return async (what: unknown, act: () => Promise<unknown>): Promise<boolean> => {
    const tried = identityOf(what)
    const settle = (error?: unknown) => {
      takeBack(failures.get(tried))
      failures.set(tried, error)
    }
    try {
      await act()
      settle()
      return true
    } catch (error) {
      settle(error)
      tellFailure(error)
      return false
    }
  }
}

/**
 * Tells people why something has failed. `refusal` is the text for a refusal, else the service's messages are shown.
 */
export function tellFailure(error: unknown, refusal?: TextKey) {
  if (isMissingScript(error)) return void tellMissingScript()
  if (isFault(error)) console.error(error)
  const reason = reasonOf(error, refusal)
  const doubt = mayHappenTwice(error) ? [[t('it_may_have_gone_through_check_first')]] : []
  const messages = reason ? [[reason], ...doubt] : (errorsOf(error) ?? lastingReason(error) ?? [])
  causes.set(messages, error)
  bus.emit('notifyActionError', messages)
  if (mayHaveArrived(error) || isGone(error)) bus.emit('initItems') // the lists then show whether it was done
}

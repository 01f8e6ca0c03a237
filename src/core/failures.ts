import { isAxiosError } from 'axios'
import { bus, type MessageLists } from './bus'
import {
  errorCodeOf,
  errorsOf,
  isMissingScript,
  isOutage,
  isUnanswered,
  mayHappenTwice,
  mayHaveArrived,
  SignedOut,
  statusOf,
} from './http'
import { outageText } from './outage'
import { hasText, t, type TextKey } from './texts'
import { isOutdated } from './version'

/** The gym's point of sale refuses with a code, of which some have a text. */
function codeText(error: unknown) {
  const key = `dotypos_messages.${errorCodeOf(error)}`
  return hasText(key) ? t(key) : undefined
}

/** A new build has replaced the script that was asked for, or the network has not let it through. */
async function tellMissingScript() {
  const reason = (await isOutdated()) ? t('new_web_version_is_available') : outageText()
  bus.emit('notifyActionError', [[reason]])
}

/** Something that the client itself doesn't do, with the reason in the person's words. */
export class Refusal extends Error {}

/** After the end of the session the service does nothing at all. A wrong password it refuses with the same status. */
const isSignedOut = (error: unknown) =>
  error instanceof SignedOut || (isAxiosError(error) && statusOf(error) === 401 && !error.config?.changesPerson)

function reasonOf(error: unknown, refusal?: TextKey) {
  if (error instanceof Refusal) return error.message
  // The sign-in page tells it, too: else they sell it twice, or never.
  if (isSignedOut(error)) return t(isUnanswered(error) ? 'you_were_signed_out' : 'you_were_signed_out_nothing_was_sold')
  if (isOutage(error)) return outageText()
  return refusal ? t(refusal) : codeText(error)
}

/** Neither the service nor the client says no: something is wrong in the client. */
const isFault = (error: unknown) =>
  statusOf(error) === undefined && !(error instanceof Refusal || error instanceof SignedOut)

/** Trying again later would not help whom the owner has not allowed it. */
const missingRight = (error: unknown) =>
  statusOf(error) === 403 ? [[t('you_have_no_permission_for_this')]] : undefined

/** What people read, and the error that they read it of. */
const causes = new WeakMap<MessageLists, unknown>()
export const causeOf = (messages: MessageLists) => causes.get(messages)

/** What had failed with this error, if anything had, has gone well now: nobody has to read of it any more. */
export const takeBack = (error: unknown) => void (error && bus.emit('overcome', error))

/** Tells a failure as what it is. A refusal is told with its own text if one is given, else with the service's messages. */
export function tellFailure(error: unknown, refusal?: TextKey) {
  if (isMissingScript(error)) return void tellMissingScript()
  if (isFault(error)) console.error(error)
  const reason = reasonOf(error, refusal)
  const doubt = mayHappenTwice(error) ? [[t('it_may_have_gone_through_check_first')]] : []
  const messages = reason ? [[reason], ...doubt] : (errorsOf(error) ?? missingRight(error) ?? [])
  causes.set(messages, error)
  bus.emit('notifyActionError', messages)
  if (mayHaveArrived(error)) bus.emit('initItems') // whoever looks sees the records as they are now
}

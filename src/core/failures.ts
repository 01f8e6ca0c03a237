import { isAxiosError } from 'axios'
import { bus } from './bus'
import {
  errorCodeOf,
  errorsOf,
  isMissingScript,
  isOutage,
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

/**
 * Why something that somebody pressed wasn't done. After the end of the session the service does nothing at all, which
 * the sign-in page tells: else they sell it twice, or never.
 */
export function reasonOf(error: unknown) {
  const isRefused = isAxiosError(error) && statusOf(error) === 401 && !error.config?.changesNothing
  return isRefused || error instanceof SignedOut ? new Refusal(t('you_were_signed_out_nothing_was_sold')) : error
}

/** Trying again later would not help whom the owner has not allowed it. */
const missingRight = (error: unknown) =>
  statusOf(error) === 403 ? [[t('you_have_no_permission_for_this')]] : undefined

/** Tells a failure as what it is. A refusal is told with its own text if one is given, else with the service's messages. */
export function tellFailure(error: unknown, refusal?: TextKey) {
  if (isMissingScript(error)) return void tellMissingScript()
  if (error instanceof Refusal) return void bus.emit('notifyActionError', [[error.message]])
  if (statusOf(error) === undefined) console.error(error) // not the service's: a fault of the client
  const reason = isOutage(error) ? outageText() : refusal ? t(refusal) : codeText(error)
  const doubt = mayHappenTwice(error) ? [[t('it_may_have_gone_through_check_first')]] : []
  bus.emit('notifyActionError', reason ? [[reason], ...doubt] : (errorsOf(error) ?? missingRight(error)))
  if (mayHaveArrived(error)) bus.emit('initItems') // whoever looks sees the records as they are now
}

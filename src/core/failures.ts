import { bus } from './bus'
import { errorsOf, isOutage, statusOf } from './http'
import { isOnline } from './network'
import { t, type TextKey } from './texts'

function outageOf(error: unknown): TextKey | undefined {
  if (!isOutage(error)) return undefined
  return isOnline.value
    ? 'we_are_currently_having_problems_with_our_servers'
    : 'your_internet_connection_is_unavailable'
}

/** Tells a failure as what it is. A refusal is told with its own text if one is given, else with the service's messages. */
export function tellFailure(error: unknown, refusal?: TextKey) {
  if (statusOf(error) === undefined) console.error(error) // not the service's: a fault of the client
  const reason = outageOf(error) ?? refusal
  bus.emit('notifyActionError', reason ? [[t(reason)]] : errorsOf(error))
}

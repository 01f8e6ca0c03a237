import { bus } from './bus'
import { errorsOf, isOutage, mayHaveArrived, statusOf } from './http'
import { outageText } from './outage'
import { t, type TextKey } from './texts'

/** Tells a failure as what it is. A refusal is told with its own text if one is given, else with the service's messages. */
export function tellFailure(error: unknown, refusal?: TextKey) {
  if (statusOf(error) === undefined) console.error(error) // not the service's: a fault of the client
  const reason = isOutage(error) ? outageText() : refusal && t(refusal)
  const doubt = mayHaveArrived(error) ? [[t('it_may_have_gone_through_check_first')]] : []
  bus.emit('notifyActionError', reason ? [[reason], ...doubt] : errorsOf(error))
}

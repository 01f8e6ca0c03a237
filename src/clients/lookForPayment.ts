import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useArrears } from '@/store/arrears'

/**
 * Call it right before a debt is marked as paid. Another desk may have taken the money since the list was loaded: this
 * warns the person, who may have taken it again.
 */
export async function lookForPayment(clientId: number, arrearId: number) {
  const answer = await useArrears()
    .getArrears([clientId])
    .catch(() => undefined) // marking it tells of a failure
  if (answer?.data.arrears.some(({ id, paid_at }) => id === arrearId && paid_at))
    bus.emit('notifyActionWarning', [[t('paid_meanwhile')]])
}

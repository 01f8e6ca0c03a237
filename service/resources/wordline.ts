/*
 * Shows a single terminal payment, lists the daily closings of a period, and sends a payment to
 * the terminal again. Both calls for a payment find it through `paymentOf` among those of the
 * caller's gym.
 */
import { done, refuse, takes, type Call, type Routes } from '../calls'
import { find } from '../lists'
import { isWithin } from '../sales'
import { dailyClosings, isWaiting, startWordline, wordlinePayments } from '../terminals'

const PATH = 'api/v2/manager/wordline-payments'

const paymentOf = ({ gym, params }: Call) => find(wordlinePayments(gym), params.id!)

export default {
  [`GET ${PATH}/:id`]: (call) => ({ wordline_payment: paymentOf(call) }),

  [`POST ${PATH}/daily-closings`]: takes('date_from date_to', ({ gym, body }) => ({
    daily_closings: dailyClosings(gym).filter(({ created_at }) => isWithin(created_at, body)),
  })),

  [`POST ${PATH}/:id/repeat`]: (call) => {
    const payment = paymentOf(call)
    // Both checks have to come before `startWordline`: a paid payment would otherwise be asked for
    // again, and one still waiting would be started twice.
    if (payment.status === 'paid') refuse({ payment: ['This payment is paid already.'] })
    if (isWaiting(payment)) refuse({ payment: ['The terminal still waits for the card.'] })
    startWordline(call.service, call.gym, payment)
    return done('Sent to the terminal')
  },
} satisfies Routes

import { showAlert } from '@/core/alerts'
import { formatMoney } from '@/core/formats'
import { useSwitches } from '@/core/switches'
import { bus } from '@/platform/bus'
import { t, type TextKey } from '@/platform/texts'
import { useGymOrders, type GymOrder, type PaidOrder } from '@/store/gym-orders'
import type { Gym } from '@/store/gyms'

/** Czech and Slovak gyms don't pay by card. */
export const paysOnlyByTransfer = (gym: Gym | null) => ['cs', 'sk'].includes(gym?.locale ?? '')

export const isUnpaid = ({ status, paid_at }: GymOrder) => status === 'created' && !paid_at

export const methodOf = ({ payment_method }: GymOrder) =>
  t(payment_method === 'card' ? 'card_payment' : 'bank_transfer')
export const statusOf = ({ status }: GymOrder) => t(`gym_order_statuses.${status}`)

/** Whether an order can still be paid, how, and what it costs. */
export const termsOf = (order: GymOrder) => [
  statusOf(order),
  t(order.paid_at ? 'paid' : 'unpaid'),
  methodOf(order),
  formatMoney(order.total_price, 'EUR'),
]

export async function payOrder(order: GymOrder) {
  if (order.payment_method === 'bank_transfer') return bus.emit('showPayByBankTransferDialog', order)
  const { data } = await useGymOrders().getOrderPaymentLink([order.id])
  location.assign(data.redirect_url)
}

/** Shows a message about an order. When the message is closed, the payment follows. */
export async function leadToPayment({ order, payment_response }: PaidOrder, news: TextKey) {
  bus.emit('initItems')
  const isByCard = order.payment_method === 'card'
  /** What comes next. Czech and Slovak gyms only wait for an invoice. */
  const nextStep =
    !useSwitches().isCzechoSlovak &&
    t(
      isByCard
        ? 'after_closing_this_window_you_will_be_redirected'
        : 'we_will_show_you_payment_information_after_closing_this_window',
    )
  await showAlert({
    kind: 'success',
    title: `${t('order')} #${order.number}`,
    text: nextStep ? `${t(news)} ${nextStep}` : t(news),
  })
  if (isByCard && payment_response) location.assign(payment_response.redirect_url)
  else if (!isByCard && nextStep) bus.emit('showPayByBankTransferDialog', order)
}

import { tellChange } from '@/core/changes'
import { Refusal } from '@/core/failures'
import { takeFromStock } from '@/core/offer'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useClients } from '@/store/clients'
import { useProducts } from '@/store/products'
import { useReceipts } from '@/store/receipts'
import { isOnce, type Opening } from './account'
import { followCard } from '../terminals/followCard'
import type { Sale } from './useSale'

/** Saves the lines on the account, or sells them at once. Then everything on the screen that shows them loads again. */
export async function saveSale({ type, holderId, ...opening }: Opening, sale: Sale, prints: boolean) {
  const { lines, payment } = sale
  const { ticketId, method, date, time } = payment

  if (type === 'beep') {
    await useClients().updateBeepProducts([holderId!, ticketId, lines, method])
    bus.emit('reloadLockers')
    return tellChange('edited')
  }
  if (!isOnce(type)) {
    await useReceipts().updateReceipt([opening.connectType, holderId!, ticketId, lines, method])
    bus.emit('reloadLockers')
    bus.emit('getDashboardInfo') // at a check-out, the desk's list tells how many products are on the account
    return tellChange('created', 'reloadOpenReceipts')
  }

  await sale.waitForTerminals()
  if (sale.isRefused) throw new Refusal(t('cannot_close_receipt_with_negative_total_when_card_payment'))
  const terminalId = sale.paysByCredit || !sale.total ? null : sale.terminalId
  const request = useProducts().storeOneTimeReceipt([
    prints,
    lines,
    method,
    date && time ? `${date} ${time}:00` : null,
    holderId,
    terminalId,
    ticketId,
    useCashRegisterMovements().chosenCashRegister,
    payment.isHidden,
    ...sale.instalment.connection(),
  ])
  const charge = { method: sale.paysByCredit ? null : method, amount: sale.total, terminalId }
  await followCard(request, charge, ({ data }) => ['order', data.order.id])
  if (!payment.isHidden) takeFromStock(lines) // the goods of a hidden sale stay in the stock
  if (sale.paysCash) bus.emit('openConnectedCashDrawer')
  tellChange('created') // loads the sales, the stock and the cash register again, too
  if (sale.instalment.line) bus.emit('reloadMembershipPayments')
}

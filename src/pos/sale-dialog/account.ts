import { reloadEverything } from '@/core/changes'
import { isRefusal } from '@/platform/http'
import { t } from '@/platform/texts'
import type { ClientProducts, SaleItem } from '@/store/client-tickets'
import { useClients } from '@/store/clients'
import type { Product } from '@/store/products'
import { useReceipts, type ReceiptConnectType, type ReceiptType } from '@/store/receipts'

/** What the sale dialog is opened for. */
export interface Opening {
  type: ReceiptType
  /** A client's id, or that of an account that belongs to a locker or a special card. */
  holderId: number | null
  name: string | null
  connectType: ReceiptConnectType
  connectId: number | null
  /** Products that a new sale starts with, at their own prices. */
  products: object[]
  /** What was typed for an account that has been closed or moved meanwhile. */
  typed?: SaleItem[]
}

/** A membership whose credit pays. */
type Payer = ClientProducts['creditTickets'][number]

/** An account as the service has it, before anybody changes it in the dialog. */
export interface Account {
  lines: SaleItem[]
  /** `null`: the device's usual one. */
  method: string | null
  /** The membership whose credit pays. */
  ticketId: number | null
  creditTickets: Payer[]
  mostUsual: Product[]
}

/** Paid at once, and not written on an account. */
export const isOnce = (type: ReceiptType) => type === null || type === 'client'
/** The holder is a client, with discounts and memberships. */
export const isOfClient = (type: ReceiptType) => type === 'client' || type === 'beep' || type === 'receipt'

/**
 * The memberships that could pay, and the one that will by the service's word: it takes the credit also when the
 * membership is empty, paused or expired by now. `chosenId` is one that was chosen here, and pays unless it was deleted.
 */
async function payersOf(clientId: number, offered: Payer[], namedId: number | null, chosenId = -1) {
  const isMissing = (id: number | null) => Number(id) > 0 && !offered.some((ticket) => ticket.id === id)
  if (!isMissing(namedId) && !isMissing(chosenId)) return offered
  const { tickets } = (await useClients().getClientTickets([clientId])).data
  const others: Payer[] = tickets.filter(({ id }) => isMissing(id) && [namedId, chosenId].includes(id))
  if (isMissing(namedId) && !others.some(({ id }) => id === namedId))
    others.push({ id: namedId!, name: t('payment_methods.credit_transaction'), credit: 0 })
  return [...offered, ...others]
}

async function readReceipt(id: number) {
  try {
    const { selected, payment_method } = (await useReceipts().getReceipt([id])).data
    return { lines: selected, method: payment_method }
  } catch (error) {
    if (isRefusal(error)) reloadEverything() // another desk has closed it, but this screen still shows it as open
    throw error
  }
}

/** Finds a client's open account in the list of all accounts. One that was just opened may have no record yet. */
export async function findAccountOf(clientId: number) {
  const { receipts } = (await useReceipts().getReceipts()).data
  return receipts.find(({ id }) => id === clientId)
}
async function readReceiptOf(clientId: number) {
  const receipt = (await findAccountOf(clientId))?.receipt
  return receipt ? readReceipt(receipt.id) : { lines: [], method: null }
}

/** `chosenId` is the membership that was chosen here to pay. */
export async function loadAccount({ type, holderId }: Opening, chosenId: number): Promise<Account> {
  const none: Account = { lines: [], method: null, ticketId: null, creditTickets: [], mostUsual: [] }
  if (type === null || holderId === null) return none
  if (!isOfClient(type)) return { ...none, ...(await readReceipt(holderId)) }

  const [{ data }, receipt] = await Promise.all([
    useClients().getClientProductsList([holderId]),
    type === 'receipt' ? readReceiptOf(holderId) : undefined,
  ])
  const { creditTickets, productsFromCredit: namedId } = data
  // For a new sale, the membership that pays the visit is only proposed, and only while it may be chosen.
  const ticketId = type !== 'client' || creditTickets.some(({ id }) => id === namedId) ? namedId : null
  return {
    lines: type === 'beep' ? data.selected : [],
    method: data.paymentMethod,
    ticketId,
    creditTickets: await payersOf(holderId, creditTickets, ticketId, chosenId),
    mostUsual: data.most_usual_products,
    ...receipt,
  }
}

/** An open account, or what a client has taken since the check-in. */
export interface Payable {
  id: number
  type: 'receipt' | 'client'
  /** Whose open account it is, if it is a client's. */
  clientId?: number
}

/** What is to be paid, and how. */
export async function loadPayable({ id, type, clientId }: Payable) {
  const receipt = type === 'receipt' ? await readReceipt(id) : undefined
  const holderId = type === 'client' ? id : clientId
  if (!holderId || (receipt && receipt.method !== 'credit_transaction')) return { ...receipt!, payer: undefined }
  const { data } = await useClients().getClientProductsList([holderId])
  const { creditTickets, productsFromCredit: namedId } = data
  const payer = (await payersOf(holderId, creditTickets, namedId)).find((ticket) => ticket.id === namedId)
  const method = payer ? 'credit_transaction' : data.paymentMethod
  return { lines: data.selected, method, ...receipt, payer }
}

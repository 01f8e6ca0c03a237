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
 * The memberships that could pay, with the one that will: the service takes its credit also when it is empty, paused or
 * expired by now. `chosenId` is one that was chosen here, and pays unless it was deleted.
 */
async function payersOf(clientId: number, { creditTickets, productsFromCredit }: ClientProducts, chosenId = -1) {
  const missing = [productsFromCredit ?? -1, chosenId].filter(
    (id) => id > 0 && !creditTickets.some((ticket) => ticket.id === id),
  )
  if (!missing.length) return creditTickets
  const { tickets } = (await useClients().getClientTickets([clientId])).data
  const others: Payer[] = tickets.filter(({ id }) => missing.includes(id))
  if (missing.includes(productsFromCredit!) && !others.some(({ id }) => id === productsFromCredit))
    others.push({ id: productsFromCredit!, name: t('payment_methods.credit_transaction'), credit: 0 })
  return [...creditTickets, ...others]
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
  return {
    lines: type === 'beep' ? data.selected : [],
    method: data.paymentMethod,
    ticketId: data.productsFromCredit,
    creditTickets: await payersOf(holderId, data, chosenId),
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
  const payer = (await payersOf(holderId, data)).find((ticket) => ticket.id === data.productsFromCredit)
  const method = payer ? 'credit_transaction' : data.paymentMethod
  return { lines: data.selected, method, ...receipt, payer }
}

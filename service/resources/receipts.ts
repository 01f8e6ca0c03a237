import {
  accountOf,
  addToAccount,
  changeAccount,
  checkInAccount,
  clientReceipt,
  closeAccount,
  linesOf,
  openReceipt,
  payerOf,
} from '../accounts'
import { done, refuse, takes, type Call, type Routes } from '../calls'
import type { Client } from '../clients'
import { gymRecord, type Gym } from '../gyms'
import { find } from '../lists'
import { ownerOf } from '../lockers'
import { matches } from '../members'
import type { Account, Receipt, SaleItem } from '../products'
import { orderRecord } from '../sales'
import { chargeDefaultTerminal, checkMethod } from '../terminals'
import { membershipSales, totalOf } from '../till'

const PATH = 'api/v2/manager/receipts'

const holder = ({ id, user, card_number }: Client) => ({
  id,
  card_number,
  user: { name: user.name, email: user.email },
})

const ofType = (gym: Gym, type: Receipt['type']) => gym.receipts.filter((receipt) => receipt.type === type)

function lockerOf(gym: Gym, { id, holder_id }: Receipt) {
  const taken = gym.occupiedLockers.find((locker) => locker.id === holder_id || locker.receiptId === id)
  const group = gym.lockerGroups.find((one) => one.id === taken?.group)
  return { number: taken?.number, gender: taken && ownerOf(taken), locker_group: { name: group?.name } }
}

/** The account that the sale dialog means: a visit's, a client's open one, or one by its own id. */
function accountBy(gym: Gym, type: string | null, id: number): Account | undefined {
  if (type === 'beep') return checkInAccount(find(gym.clients, id))
  if (type === 'receipt') return clientReceipt(gym, id) ?? gym.receipts.find((receipt) => receipt.id === id)
  return gym.receipts.find((receipt) => receipt.id === id)
}

const gone = () => refuse({ receipt: ['This account is closed already.'] }, 404)

function move({ gym, body }: Call) {
  const from = accountBy(gym, body.move_from_type, body.move_from_id)
  const isVisit = body.move_to_type === 'beep'
  const to =
    (isVisit
      ? accountOf(gym, find(gym.clients, body.move_to_id))
      : accountBy(gym, body.move_to_type, body.move_to_id)) ?? gone()
  if (from === to) refuse({ move_to_id: ['The items are there already.'] })
  addToAccount(to, body.products as SaleItem[])
  if (from) from.products = []
  // A client's account is removed once its items have moved. That of a locker or a card stays open.
  gym.receipts = gym.receipts.filter((receipt) => receipt !== from || receipt.type !== 'client')
  return done('Moved')
}

function close({ service, gym, person, params, query }: Call) {
  const id = Number(params.id)
  const isClient = query.get('type') === 'client'
  const receipt = gym.receipts.find((one) => one.id === id)
  const client = isClient ? find(gym.clients, id) : undefined
  const account = client ? accountOf(gym, client) : receipt
  const paymentMethod = query.get('payment_method')
  if (account && paymentMethod) checkMethod(gym, paymentMethod, totalOf(account.products))
  const order = closeAccount(gym, person, account, {
    clientId: client?.id ?? (receipt?.type === 'client' ? receipt.holder_id : null),
    paymentMethod,
    isPrinted: query.has('print'),
  })
  chargeDefaultTerminal(service, gym, order)
  return { ...done('The account has been closed'), order: { id: order.id } }
}

function search({ gym, query }: Call) {
  return gym.clients
    .filter(matches(query.get('query') ?? ''))
    .slice(0, 20)
    .map(({ id, user, card_number }) => ({ id, name: user.name, email: user.email, card_number, type: 'client' }))
}

function printable({ gym, body }: Call) {
  if (body.type === 'order') return orderRecord(gym, find(gym.orders, body.id))
  const sale =
    body.type === 'sale'
      ? find(membershipSales(gym), body.id)
      : (membershipSales(gym).find(({ client_id }) => client_id === Number(body.id)) ??
        refuse({ id: ['This client has not bought a membership.'] }, 404))
  return { ...sale, dotypay_payment: undefined } // only that of products is named
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({
    in_gym: gym.clients.filter(checkInAccount).map((client) => {
      const { created_at, products } = client.beeps[0]!
      return { ...holder(client), pips: [{ updated_at: created_at, data: products.length ? { products } : {} }] }
    }),
    receipts: ofType(gym, 'client').map(({ id, holder_id, products, updated_at }) => ({
      ...holder(find(gym.clients, holder_id)),
      receipt: { id, products, updated_at },
    })),
    locker_receipts: ofType(gym, 'locker').map((receipt) => ({ ...receipt, locker: lockerOf(gym, receipt) })),
    special_card_receipts: ofType(gym, 'special_card').map(({ special_card, ...receipt }) => ({
      ...receipt,
      special_card_entry: { special_card },
    })),
  }),
  [`GET ${PATH}/clients/search`]: search,
  [`GET ${PATH}/:id`]: ({ gym, params }) => {
    const receipt = find(gym.receipts, params.id!)
    const client = gym.clients.find(({ id }) => receipt.type === 'client' && id === receipt.holder_id)
    const payment_method = payerOf(client, receipt) ? 'credit_transaction' : (receipt.payment_method ?? null)
    return { selected: linesOf(gym, receipt), payment_method }
  },
  [`POST ${PATH}`]: takes('client_id', ({ gym, body }) => {
    const client = find(gym.clients, body.client_id)
    if (clientReceipt(gym, client.id)) refuse({ client_id: ['This client has an open account already.'] })
    openReceipt(gym, 'client', client.id)
    return done('The account is open')
  }),
  [`PUT ${PATH}/:id`]: takes('connect_type ticket_id products payment_method', ({ gym, person, params, body }) => {
    const isClient = body.connect_type === 'client'
    const account = accountBy(gym, isClient ? 'receipt' : null, Number(params.id)) ?? gone()
    const client = isClient ? find(gym.clients, params.id!) : undefined
    const { products, ticket_id: ticketId, payment_method: paymentMethod } = body
    changeAccount(gym, person, account, { client, products, ticketId, paymentMethod })
    return done()
  }),
  [`POST ${PATH}/:id/move`]: takes('move_from_id move_from_type move_to_id move_to_type products', move),
  [`DELETE ${PATH}/:id`]: close,
  [`POST ${PATH}/order/sale`]: takes('id type', (call) => ({
    is_vat_payer: call.gym.settings.tax_payer ? '1' : '0',
    gym: gymRecord(call.gym),
    data: printable(call),
  })),
} satisfies Routes

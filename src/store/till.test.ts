/*
 * Checks what the till's store actions ask of the service, without mounting a screen. Two tables
 * drive two tests: the first compares the method and address of a request, the second its body. A
 * row holds a title, a function that calls one action, and what is expected; `requestOf` runs that
 * function and hands back the request it led to. The actions take their arguments as one array, so
 * a value's place in it decides its meaning.
 */
import { expect, it } from 'vitest'
import { valuesOf } from '@/platform/http'
import { requestOf } from '../../tests/fakeService'
import { useCashRegisterMovements } from './cash-register-movements'
import { useOrders } from './orders'
import { productKeys, useProducts, type ProductBody } from './products'
import { useReceipts } from './receipts'
import { useSellableConnectableDiscounts } from './sellable-connectable-discounts'
import { useTicketMemberships } from './ticket-memberships'
import { newTicketKeys, ticketKeys, useTickets, type TicketTemplateBody } from './tickets'

const REGISTERS = 'GET api/v2/manager/warehouse/cash-registers'
const RECEIPTS = 'api/v2/manager/receipts'

// A null register still goes into the path, as the word null. Query parts that don't apply are
// left out: `print=1` and `payment_method` appear only for the closing given true and 'cash'. The
// search text has to be encoded, or its & would begin another parameter and its # would cut off
// the rest.
it.each([
  [
    'the default register',
    () => useCashRegisterMovements().getCashRegisterMovements([null]),
    `${REGISTERS}/null/movements`,
  ],
  [
    'a day of the default register',
    () => useCashRegisterMovements().getCashRegisterMovements([null, '2026-12-22']),
    `${REGISTERS}/null/movements/2026-12-22`,
  ],
  ['a plain closing', () => useReceipts().deleteReceipt([7, false, 'client']), `DELETE ${RECEIPTS}/7?type=client`],
  [
    'a closing with a printed receipt',
    () => useReceipts().deleteReceipt([7, true, 'receipt', 'cash']),
    `DELETE ${RECEIPTS}/7?type=receipt&print=1&payment_method=cash`,
  ],
  [
    'clients to open an account for',
    () => useReceipts().searchClients(['Ján & #1']),
    `GET ${RECEIPTS}/clients/search?&query=J%C3%A1n%20%26%20%231`,
  ],
  ['visible templates', () => useTickets().getTickets([false]), 'GET api/v2/manager/tickets'],
  ['all templates', () => useTickets().getTickets([true]), 'GET api/v2/manager/tickets?with_hidden=1'],
  [
    'the discounts of a client',
    () => useSellableConnectableDiscounts().getSellableConnectableDiscounts([7, 'client']),
    'GET api/v2/manager/sellable-connectable-discounts/index/client/7',
  ],
  [
    'another payment method',
    () => useOrders().changePaymentMethod(['order', 12, 'cash']),
    'PUT api/v2/owner/orders/12/payment-method',
  ],
])('asks for %s', async (_, act, call) => {
  // The whole text is compared, so the order of the query parameters counts too.
  expect((await requestOf(act)).call).toBe(call)
})

/**
 * `as const` keeps this a pair, so that spreading it fills exactly the first two places of an
 * argument list.
 */
const range = ['2026-12-01', '2026-12-22'] as const
const dates = { date_from: '2026-12-01', date_to: '2026-12-22' }
/**
 * Turns named fields into the list of values that the product actions take. The cast lets a row
 * name only the fields it is about.
 */
const product = (typed: Partial<ProductBody>) => valuesOf(productKeys, typed as ProductBody)
const typed = (text: Partial<TicketTemplateBody>) => text as TicketTemplateBody
/**
 * What a template's body holds for the options that are off. A typed 0 counts as off too: the row
 * with `one_time: 0` expects null.
 */
const off = { trigger: null, card_payment: null, show_manual: null, one_time: null }

// Values change on their way into the body: a staff member left undefined becomes null, missing
// payment methods an empty list, and false or true 0 or 1. `changeNoSaleEvidence` is given the
// present value and sends the opposite, so 1 gives 0. Only the first comma of a price becomes a
// point, so '1,234,5' gives '1.234,5', while a new product's quantity keeps its comma.
it.each([
  [
    'everybody and every payment method when none is chosen',
    () => useOrders().getOrders([...range, undefined, undefined, null, false, 20, 3]),
    { ...dates, staff_id: null, payment_methods: [], no_sale_evidence: null, only_unpaid_dotypay: 0, per_page: 20 },
  ],
  [
    'visible products when nothing else is asked for',
    () => useProducts().getProductsSales([...range, 4, ['cash'], undefined, undefined, undefined, 20, 1]),
    {
      ...{ ...dates, staff_id: 4, payment_methods: ['cash'], categories: [], products: [] },
      ...{ no_sale_evidence: false, per_page: 20 },
    },
  ],
  ['a hidden sale as shown', () => useOrders().changeNoSaleEvidence([1, 1]), { no_sale_evidence: 0 }],
  [
    'no membership that pays',
    () => useProducts().storeOneTimeReceipt([false, [], 'cash', null, 7, null, null, null, true]),
    {
      ...{ dotypos_print: false, products: [], payment_method: 'cash', sale_date_time: null, client_id: 7 },
      ...{ dotypay_terminal_id: null, ticket_id: -1, cash_register_id: null, no_sale_evidence: 1 },
      ...{ connect_type: null, connect_id: null },
    },
  ],
  [
    'the first comma of a price as a point',
    () => useProducts().storeProduct(product({ quantity: '0,5', price: '1,234,5', stock_alarm: '2,5' })),
    { quantity: '0,5', price: '1.234,5', stock_alarm: '2.5', purchase_price: null },
  ],
  [
    'a warning at 0 as none',
    () => useProducts().updateProduct([3, ...product({ price: '2', stock_alarm: 0, purchase_price: '0,80' })]),
    { price: '2', stock_alarm: null, purchase_price: '0.80' },
  ],
  [
    'an automatic validity, and what is off as null',
    () => useTickets().storeTicket(valuesOf(newTicketKeys, typed({ credit: -2, price: '12,50', one_time: 0 }))),
    { ...off, credit: -2, price: '12.50' },
  ],
  [
    'a hidden template',
    () => useTickets().updateTicket([5, ...valuesOf(ticketKeys, typed({ credit: '10,5', price: 1, is_hidden: 1 }))]),
    { ...off, credit: '10.5', price: 1, is_hidden: 1 },
  ],
  [
    'an empty list of options as it is',
    () => useTicketMemberships().storeTicketMembership([1, 'month_first_day', 'mixed', [], 'monthly']),
    { recurring_interval_type: 'month_first_day', payment_type: 'mixed', allow: [], interval_type: 'monthly' },
  ],
])('sends %s', async (_, act, body) => {
  // `toEqual` passes over fields that are undefined but not over null, so a null in a row proves
  // that the field is really sent as null.
  expect((await requestOf(act)).body).toEqual(body)
})

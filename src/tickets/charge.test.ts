import { expect, it } from 'vitest'
import { discountOf, waysToCharge } from './charge'

it.each([
  ['the last one for the template itself', [15, 20], [10], 20],
  ['the first one for all templates', [], [10, 5], 10],
  ['nothing', [], [], 0],
  ['0 % for the template itself, before 10 % for all', [0], [10], 0],
])('takes off %s', (_, own, global, percent) => {
  const client_discounts = [
    { sellable_id: 4, discount_percent: 50 },
    ...own.map((discount_percent) => ({ sellable_id: 3, discount_percent })),
  ]
  const global_discounts = global.map((discount_percent) => ({ discount_percent }))
  expect(discountOf(3, { client_discounts, global_discounts })).toBe(percent)
})

const monthly = { ticket_membership_id: null, dotypos_foreign_id: null }
const plain = {
  template: monthly,
  saleEvidence: null,
  paymentMethod: 'cash',
  isEmpty: false,
  terminal: undefined,
  prints: true,
  printedMethods: [],
}
it.each([
  ['cash', {}, 'charge print'],
  ['no template yet', { template: undefined }, 'charge'],
  ['a gym that prints nothing', { prints: false }, 'charge'],
  [
    'a template of the point of sale',
    { prints: false, template: { ...monthly, dotypos_foreign_id: '7' } },
    'charge print',
  ],
  ['instalments', { template: { ...monthly, ticket_membership_id: 1 } }, 'charge'],
  ['a method without receipts', { printedMethods: ['card_payment'] }, 'charge'],
  ['a card without receipts', { printedMethods: ['cash'], paymentMethod: 'card_payment' }, 'charge pay'],
  ['a card, but on no terminal', { prints: false, paymentMethod: 'card_payment', terminal: null }, 'charge'],
  ['a card on a terminal', { paymentMethod: 'card_payment', terminal: 1 }, 'pay'],
  ['a voucher on a terminal', { paymentMethod: 'voucher_benefit', terminal: 1 }, 'pay'],
  ['a hidden sale by card', { paymentMethod: 'card_payment', terminal: 1, saleEvidence: 'no_sale_evidence' }, 'charge'],
  ['the open account', { saleEvidence: 'add_to_receipt' }, 'charge'],
  ['an empty ticket', { paymentMethod: 'card_payment', terminal: 1, isEmpty: true }, 'charge'],
] as const)('offers to save: %s', (_, sale, ways) => {
  expect(waysToCharge({ ...plain, ...sale } as Parameters<typeof waysToCharge>[0]).join(' ')).toBe(ways)
})

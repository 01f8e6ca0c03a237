/*
 * Orders and memberships are turned into one kind of receipt by `receiptOf`, then mounted and
 * compared as text. `print` returns the whole text and the cells of the table's last row, where
 * the amounts stand. The tables check how net price, VAT, discount and rounding work together; the
 * other tests check dates, names, and what is left out when data is missing.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import type { Order } from '@/store/orders'
import type { Sale } from '@/store/sales'
import { receiptOf } from './receipt'
import ReceiptPrintCardContent from './ReceiptPrintCardContent.vue'

const company = { company_name: 'Iron Vole s.r.o.', identification_number: '12345678', tax_id: '1234567890' }
const address = { street: 'Hlavná 12', postal_code: '040 01', city: 'Košice', country: 'SK' }
const gym = { name: 'Iron Vole', currency: 'CZK', company: { ...company, address } } as Gym

/**
 * The price includes VAT: 12.10 at 21 % is 10.00 net.
 */
const pivot = { quantity: 1, price: 12.1, discount_percent: 0, vat_amount: 21 }
/**
 * Sold a day before it was created, so a test can tell which of the two dates is printed.
 */
const order = (known: Partial<typeof pivot> = {}) =>
  ({
    id: 1,
    sold_at: '2026-03-05 16:07:09',
    created_at: '2026-03-06 08:00:00',
    payment_method: 'cash',
    connectable_id: 3,
    connectable: { id: 3, user: { name: 'Eva Malá', email: 'eva@example.com' } },
    items: [{ name: 'Water', pivot: { ...pivot, ...known } }],
    total_price_discounted: 12.1,
  }) as Order
/**
 * `sold_at` is empty, so the receipt has to fall back to `created_at`.
 */
const sale = {
  ...{ id: 2, name: 'Monthly', sold_at: '', created_at: '2026-03-06 08:00:00', payment_method: 'card_payment' },
  ...{ client_id: 3, client_name: 'Eva Malá', quantity: 2, price: '39', discount: 10, discounted_price: 70.2 },
  vat_amount: '20',
} as Sale

function print(props: object) {
  // The receipt shows 16:07:09 in spite of the 12-hour setting.
  useRoot().gymSettings = { date_format: 'DD.MM.YYYY', time_format: '12h' }
  const paper = mount(ReceiptPrintCardContent, { props: { gym, editedItem: receiptOf('order', order()), ...props } })
  // Non-breaking spaces count as white space here, too, so amounts can be compared with plain
  // spaces. Neighbouring elements have nothing between them, hence texts such as "SKTax ID" below.
  const text = (element: Element) => element.textContent!.replace(/\s+/g, ' ').trim()
  return {
    text: text(paper.element),
    line: paper.findAll('tbody tr:last-child td').map(({ element }) => text(element)),
  }
}

it.each([
  ['a VAT payer', { vatPayer: true }, {}, ['10.00 Kč', '21%', '12.10 Kč']],
  ['a VAT payer without a rate', { vatPayer: true }, { quantity: 2, vat_amount: 0 }, ['12.10 Kč', '0%', '24.20 Kč']],
  ['a VAT payer with a discount', { vatPayer: true }, { discount_percent: 50 }, ['5.00 Kč (-50 %)', '21%', '6.05 Kč']],
  [
    'a VAT payer, rounded to the cent',
    { vatPayer: true },
    { price: 1.5, discount_percent: 15, vat_amount: 20 },
    ['1.06 Kč (-15 %)', '20%', '1.28 Kč'],
  ],
  ['a gym without VAT', {}, { quantity: 3, discount_percent: 10 }, ['12.10 Kč (-10 %)', '32.67 Kč']],
  [
    'a gym without VAT, which leaves out a discount below one percent',
    {},
    { discount_percent: 0.5 },
    ['12.10 Kč', '12.10 Kč'],
  ],
])('writes the line of a receipt for %s', (_, props, known, line) => {
  expect(print({ ...props, editedItem: receiptOf('order', order(known)) }).line).toEqual(line)
})

it('tells who sold what, to whom and when, to the second', () => {
  const { text } = print({})
  expect(text).toContain('Hlavná 12, 040 01 Košice SKTax ID: 1234567890')
  expect(text).toContain('Issue date: 05.03.2026 16:07:09Date of taxable supply: 05.03.2026Payment method: Cash')
  expect(text).toContain('Client: Eva Malá (eva@example.com)')
  expect(print({ showUserName: false }).text).not.toContain('Eva')
  // Without a tax id and an address, their labels disappear too, so the issue date directly
  // follows the identification number.
  const bare = { ...gym, company: { ...company, tax_id: null, address: null } }
  expect(print({ gym: bare }).text).toContain('Identification number: 12345678Issue date')
})

// Both names lead to the same receipt. The sum is 2 × 39 less 10 %, which is 70.20.
it.each(['sale', 'client_ticket'])('prints a membership as "%s"', (type) => {
  const { text, line } = print({ editedItem: receiptOf(type, sale) })
  expect(text).toContain('Issue date: 06.03.2026 08:00:00')
  expect(text).toMatch(/Client: Eva MaláTitle.*2x Monthly/)
  expect(line).toEqual(['39.00 Kč (-10 %)', '70.20 Kč'])
})

it('writes the net price of a membership as it was paid: cash is rounded', () => {
  // 29 less 15 % would be 24.65, but 25 was paid. The net price follows from that: 25 / 1.2 is
  // 20.83, not 20.54.
  const rounded = { ...sale, quantity: 1, price: 29, discount: 15, discounted_price: 25 }
  const { line } = print({ vatPayer: true, editedItem: receiptOf('sale', rounded) })
  expect(line).toEqual(['20.83 Kč (-15 %)', '20%', '25.00 Kč'])
})

it('prints no other kind of sale', () => {
  // Plain objects inherit a member called `constructor`, so a simple lookup by type would find
  // something here.
  expect(receiptOf('constructor', sale)).toBeUndefined()
})

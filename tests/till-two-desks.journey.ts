import type { Page } from '@playwright/test'
import { openReceipt } from '../service/accounts'
import type { Client } from '../service/clients'
import type { Gym } from '../service/gyms'
import { instalments } from '../service/instalments'
import type { Service } from '../service/server'
import { finishDotypay, isWaiting } from '../service/terminals'
import { cashRegisters, changePayment, hide } from '../service/till'
import { newId, now } from '../service/time'
import { expect, listens, signIn, test } from './journey'

const colleague = { id: 2, name: 'Colleague' }
const dialog = (page: Page) => page.getByRole('dialog').last()
const notice = (page: Page) => page.locator('.v-snackbar__content').filter({ hasText: 'in the meantime' })
const press = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click()

const glovesOf = (gym: Gym) => gym.products.find(({ name }) => name === 'Gym gloves')!

/** Each sale is found by its price. */
let cents = 3011
const newPrice = () => (cents += 100) / 100

/** A sale of today that the lists show by its price. Its card was declined, unless `fields` tell something else. */
function saleOf(gym: Gym, fields: object = {}) {
  const price = newPrice()
  const order = gym.orders.find(({ no_sale_evidence, sold_at }) => !no_sale_evidence && sold_at < now().slice(0, 10))!
  const id = newId()
  const failed = { id, service_id: `KV${id}`, terminal_id: 1, amount: price, status: 'failed', created_at: now() }
  const pivot = { ...order.items[0]!.pivot, price, quantity: 1, discount_percent: 0 }
  return Object.assign(order, {
    items: [{ id: glovesOf(gym).id, name: 'Gym gloves', pivot }],
    total_price_discounted: price,
    payment_method: 'card_payment',
    sold_at: now(),
    dotypay_payment: { ...failed, paid_at: null, result_code: 204 },
    dotypos_foreign_id: null,
    ...fields,
  })
}

async function openSale(page: Page, price: number, button: string) {
  await page.goto('/gym/stats/sales')
  const row = page.getByRole('row').filter({ hasText: price.toFixed(2) })
  await row.getByRole('button', { name: button, exact: true }).first().click()
}

/** An open account of a client with one banana. */
function accountOf(gym: Gym, known: object = {}) {
  const client = gym.clients.find(
    ({ id, tickets }) => tickets.length && !gym.receipts.some((one) => one.holder_id === id),
  )!
  const products = [{ id: 8, name: 'Banana', price: 5, count: 1, discount: 0 }]
  return { client, account: openReceipt(gym, 'client', client.id, { products, ...known }) }
}
/** Gives a client a credit of 20 €. */
const creditOf = ({ tickets }: Client, expires_at: string | null = null) =>
  Object.assign(tickets[0]!, { type: 'credit', credit: 20, full_credit: 50, expires_at })
async function openAccount(page: Page, email: string, button: string | RegExp) {
  await page.goto('/gym/warehouse/opened-receipts')
  const account = page.locator('.open-accounts > :last-child .account-row').filter({ hasText: email })
  await account.getByRole('button', { name: button }).click()
  await expect(dialog(page)).toContainText('Banana')
}

interface Situation {
  /** Opens what is pressed, and gives the press, the colleague's change, and what the service has booked. */
  prepare: (
    page: Page,
    service: Service,
  ) => Promise<{
    press: () => Promise<unknown>
    change: () => unknown
    booked: () => unknown
    /** The second press, if it begins with another one. */
    again?: () => Promise<unknown>
  }>
  /** What is booked after the press, if nobody was quicker. */
  done: unknown
  /** What is booked after the colleague's change and the first press. */
  stopped: unknown
  /** What is booked after the second press. Without it, there is nothing left to press. */
  later?: unknown
}

const situations: Record<string, Situation> = {
  'a declined card is charged again from the list of sales': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!)
      await openSale(page, order.total_price_discounted, 'Dotypay payment')
      return {
        press: () => page.getByRole('button', { name: 'Repeat payment' }).click(),
        change: () => changePayment(gym!, colleague, order, 'cash'),
        booked: () => isWaiting(order.dotypay_payment!),
      }
    },
    stopped: false,
    done: true,
  },
  'a declined card is charged again from the footer': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!)
      await page.goto('/gym/warehouse/suppliers')
      await page
        .locator('footer, .page-footer')
        .getByRole('button', { name: /terminal|ready|ok/i })
        .first()
        .click()
      const row = page.locator('.latest-payments > li').filter({ hasText: String(order.total_price_discounted) })
      await row.getByRole('button', { name: 'Dotypay payment' }).click()
      return {
        press: () => page.getByRole('button', { name: 'Repeat payment' }).click(),
        change: () => changePayment(gym!, colleague, order, 'bank_transfer'),
        booked: () => isWaiting(order.dotypay_payment!),
      }
    },
    stopped: false,
    done: true,
  },
  'a declined card is charged again from the message about it': {
    async prepare(page, service) {
      const [gym] = service.gyms
      const order = saleOf(gym!)
      await page.goto('/gym/warehouse/suppliers')
      await listens(service)
      finishDotypay(service, gym!, order.dotypay_payment!, 204)
      return {
        press: () => page.locator('.payment-dialog').getByRole('button', { name: 'Repeat payment' }).click(),
        change: () => changePayment(gym!, colleague, order, 'cash'),
        booked: () => isWaiting(order.dotypay_payment!),
      }
    },
    stopped: false,
    done: true,
  },
  'a sale is paid by voucher instead of by card': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!)
      const { id } = order.dotypay_payment!
      await openSale(page, order.total_price_discounted, 'Change payment method')
      return {
        async press() {
          await page.locator('.v-menu .v-select .v-field').click()
          await page.getByRole('option', { name: 'Benefit', exact: true }).click()
        },
        change: () => changePayment(gym!, colleague, order, 'cash'),
        booked: () => order.dotypay_payment!.id !== id,
      }
    },
    stopped: false,
    done: true,
  },
  'an account is added to, whose payment method a colleague changes': {
    async prepare(page, { gyms: [gym] }) {
      const { client, account } = accountOf(gym!, { payment_method: 'cash' })
      await openAccount(page, client.user.email!, /Edit items/)
      await dialog(page).getByLabel('Add a product').fill('gloves')
      await page.keyboard.press('Enter')
      await expect(dialog(page).locator('.sale-line')).toHaveCount(2)
      return {
        press: () => press(page, 'Save'),
        change: () => Object.assign(account, { payment_method: 'bank_transfer' }),
        booked: () => [account.products.length, account.payment_method],
      }
    },
    stopped: [1, 'bank_transfer'],
    done: [2, 'cash'],
    later: [2, 'bank_transfer'],
  },
  'a bill is closed that a membership pays': {
    async prepare(page, { gyms: [gym] }) {
      const { client, account } = accountOf(gym!)
      const ticket = creditOf(client)
      account.ticket_id = ticket.id
      await openAccount(page, client.user.email!, 'Close the bill')
      return {
        press: () => press(page, 'Save'),
        change: () => (ticket.credit = 0),
        booked: () => ticket.credit,
      }
    },
    stopped: 0,
    done: 15,
    later: -5,
  },
  'a one-time bill is paid from a membership': {
    async prepare(page, { gyms: [gym] }) {
      const { client } = accountOf(gym!)
      const ticket = creditOf(client)
      await page.goto(`/gym/clients/${client.id}`)
      await page.getByRole('main').getByRole('button', { name: 'Issue a one-time bill' }).first().click()
      await dialog(page).getByLabel('Add a product').fill('gloves')
      await page.keyboard.press('Enter')
      await expect(dialog(page).locator('.sale-line')).toHaveCount(1)
      await dialog(page).locator('.v-select').first().click()
      await page.getByRole('option', { name: ticket.name }).click()
      return {
        press: () => press(page, 'Save'),
        change: () => (ticket.credit = 0),
        booked: () => ticket.credit,
      }
    },
    done: 5.1,
    stopped: 0,
    later: -14.9,
  },
  'cash goes into the chosen register': {
    async prepare(page, { gyms: [gym] }) {
      const id = newId()
      const bar = { id, name: `Garden ${id}` }
      cashRegisters(gym!).push(bar)
      const sold = gym!.orders.length
      await page.goto('/gym/warehouse/suppliers')
      await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
      await dialog(page).getByLabel('Add a product').fill('gloves')
      await page.keyboard.press('Enter')
      await dialog(page).locator('.sale-register .v-field').click()
      await page.getByRole('option', { name: bar.name }).click()
      return {
        press: () => press(page, 'Save'),
        change: () => cashRegisters(gym!).splice(cashRegisters(gym!).indexOf(bar), 1),
        booked: () =>
          gym!.orders.length > sold && gym!.orders[0]!.cash_register_id === bar.id
            ? 'Garden'
            : gym!.orders.length - sold,
      }
    },
    stopped: 0,
    done: 'Garden',
    later: 1,
  },
  'a hidden sale is deleted': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!, { dotypay_payment: null, payment_method: 'cash' })
      const product = glovesOf(gym!)
      hide(gym!, colleague, order, true)
      const stock = product.sum
      await page.goto('/gym/stats/sales?visibility=all')
      const ask = async () => {
        await page
          .getByRole('row')
          .filter({ hasText: String(order.total_price_discounted) })
          .getByRole('button', { name: 'Delete (risky)', exact: true })
          .click()
      }
      await ask()
      const confirm = () => press(page, 'Confirm removal')
      return {
        press: confirm,
        change: () => hide(gym!, colleague, order, false),
        booked: () => [gym!.orders.includes(order), product.sum - stock],
        again: async () => (await ask(), await confirm()),
      }
    },
    done: [false, 0],
    stopped: [true, -1],
    later: [false, 0],
  },
  'a sale gets its receipt at the point of sale': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!, { dotypay_payment: null, payment_method: 'cash' })
      await openSale(page, order.total_price_discounted, 'Fiscalize in Dotypos')
      return {
        press: () => press(page, 'Confirm'),
        change: () => hide(gym!, colleague, order, true),
        booked: () => Boolean(order.dotypos_foreign_id),
      }
    },
    done: true,
    stopped: false,
  },
  'a sale gets its invoice': {
    async prepare(page, { gyms: [gym] }) {
      const order = saleOf(gym!, { dotypay_payment: null, payment_method: 'cash', online_payment_documents: [] })
      await openSale(page, order.total_price_discounted, 'Invoices')
      await page.getByText('Generate invoice').click()
      const confirm = () => press(page, 'Confirm')
      return {
        press: confirm,
        change: () => (order.online_payment_documents = [{ id: 1, number: 'F1', type: 'invoice' }]),
        booked: () => order.online_payment_documents.map(({ number }) => number === 'F1'),
        async again() {
          await openSale(page, order.total_price_discounted, 'Invoices')
          await page.getByText('Regenerate documents').click()
          await confirm()
        },
      }
    },
    done: [false],
    stopped: [true],
    later: [false],
  },
}

for (const [what, { prepare, done, stopped, later }] of Object.entries(situations))
  test(what, async ({ page, service }) => {
    await signIn(page)
    const { press, change, booked, again = press } = await prepare(page, service)
    change()
    await press()
    await expect(notice(page)).toBeVisible()
    expect(booked()).toEqual(stopped)
    if (later !== undefined) {
      await again()
      await expect.poll(booked).toEqual(later)
    }

    const quiet = await prepare(page, service)
    await quiet.press()
    await expect.poll(quiet.booked).toEqual(done)
    await expect(notice(page)).toHaveCount(0)
  })

test('an account stays with the membership that pays it, though it has expired, and its bill is closed from it', async ({
  page,
  service,
}) => {
  const { client, account } = accountOf(service.gyms[0]!)
  const ticket = creditOf(client, '2020-01-31')
  account.ticket_id = ticket.id
  await signIn(page)
  await openAccount(page, client.user.email!, /Edit items/)
  await expect(dialog(page)).toContainText(ticket.name)
  await dialog(page).getByLabel('Add a product').fill('gloves')
  await page.keyboard.press('Enter')
  await press(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect([account.products.length, account.ticket_id]).toEqual([2, ticket.id])

  await openAccount(page, client.user.email!, 'Close the bill')
  await expect(dialog(page)).toContainText(`Credit payment: ${ticket.name}`)
  await press(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(ticket.credit).toBe(0.1)
})

test('an instalment is not sold without the template that stands for it', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const { client_id, identifier, base_ticket_id } = instalments(gym).find(({ paid_at }) => !paid_at)!
  gym.templates = gym.templates.filter(({ id }) => id !== base_ticket_id)
  await signIn(page)
  await page.goto(`/gym/clients/${client_id}/membership-payments`)
  await page.getByRole('row').filter({ hasText: identifier }).getByRole('button', { name: 'Add payment' }).click()
  await expect(page.locator('.v-snackbar__content')).toContainText('template of its membership has been deleted')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

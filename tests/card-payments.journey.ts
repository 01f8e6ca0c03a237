import type { Page } from '@playwright/test'
import { openReceipt } from '../service/accounts'
import { checkInAndTell } from '../service/desk'
import type { Service } from '../service/server'
import { finishDotypay } from '../service/terminals'
import { now } from '../service/time'
import { expect, listens, signIn, test, type Who } from './journey'

const LIMIT = 63_000
const WRONG_PIN = 211
/** The stand-in's terminal never answers for amounts with these cents. */
const SILENT = 0.97

const payment = (page: Page) => page.locator('.payment-dialog')
const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

/** Gives a sale of the demo gym this total, by which the test finds its row, and the present time: the list shows today's. */
function saleOf(service: Service, price: number) {
  const order = service.gyms[0]!.orders.find(({ no_sale_evidence }) => !no_sale_evidence)!
  const [item] = order.items
  const items = [{ ...item!, pivot: { ...item!.pivot, price, quantity: 1, discount_percent: 0 } }]
  return Object.assign(order, {
    items,
    total_price_discounted: price,
    payment_method: 'card_payment',
    sold_at: now(),
  })
}

/** Lets a member owe something, and pays it by card. */
async function pay(page: Page, service: Service, amount: number, who?: Who, hearsPushes = true) {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ id }) => !gym.receipts.some(({ holder_id }) => holder_id === id))!
  openReceipt(gym, 'client', client.id, {
    products: [{ id: 8, name: 'Banana', price: amount, count: 1, discount: 0 }],
  })
  await page.goto('/gym/warehouse/opened-receipts')
  if (hearsPushes) await listens(service, who)
  const account = page.locator('.open-accounts > :last-child .account-row').filter({ hasText: client.user.email! })
  await account.getByRole('button', { name: 'Close the bill' }).click()
  const closing = dialog(page, 'Confirm')
  await closing.locator('.v-select .v-field').click()
  await page.getByRole('option', { name: 'Card payment' }).click()
  await closing.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(payment(page)).toContainText(`Payment in progress ${amount.toFixed(2)} €`)

  const taken = gym.orders[0]!.dotypay_payment!
  return { taken, finish: (code?: number, isPaid?: boolean) => finishDotypay(service, gym, taken, code, isPaid) }
}

test('a member’s account is paid by card, whether the terminal answers never, late or wrongly', async ({
  page,
  service,
}) => {
  await page.clock.install()
  await signIn(page)
  const late = await pay(page, service, 4 + SILENT)
  await page.clock.fastForward(LIMIT)
  const givenUp = dialog(page, 'must be cancelled on the terminal')
  await expect(givenUp).toBeVisible()
  await expect(payment(page)).toBeHidden()
  await expect.poll(() => late.taken.status).toBe('failed')

  late.finish()
  const offer = dialog(page, 'The payment has been completed 4.97 €')
  await expect(offer).toBeVisible()
  await expect(givenUp).toBeHidden()
  await expect.poll(() => late.taken.status).toBe('paid')
  await offer.getByRole('button', { name: 'Complete the payment' }).click()

  const wrong = await pay(page, service, 5 + SILENT)
  wrong.finish(WRONG_PIN, true)
  await dialog(page, 'completed 5.97 €').getByRole('button', { name: 'Complete the payment' }).click()
  await expect(payment(page)).toBeHidden()
  await expect.poll(() => wrong.taken.status).toBe('paid')
})

/** Takes the push channel away until the returned function is called. */
function cutOff(service: Service) {
  const permit = service.fail('broadcasting/auth', 403)
  service.sockets.drop()
  return permit
}

test('a declined card is told as declined, although the pushes stop for some seconds', async ({ page, service }) => {
  await signIn(page)
  const { taken, finish } = await pay(page, service, 4 + SILENT)
  const permit = cutOff(service)
  finish(204)
  permit()
  await expect(payment(page)).toContainText('The payment was not completed 4.97 €')
  await expect(payment(page)).toContainText('Transaction canceled by customer')
  await expect.poll(() => taken.status).toBe('failed')
})

test('without pushes, the desk reads how each card payment has ended', async ({ page, service }) => {
  cutOff(service)
  await signIn(page)
  const account = await pay(page, service, 4 + SILENT, 'owner', false)
  account.finish()
  const offer = dialog(page, 'The payment has been completed 4.97 €')
  await offer.getByRole('button', { name: 'Complete the payment' }).click()
  const declined = await pay(page, service, 5 + SILENT, 'owner', false)
  declined.finish(211)
  await expect(payment(page)).toContainText('Incorrect PIN')
  await payment(page).getByRole('button', { name: 'Repeat payment' }).click()
  await expect(payment(page)).toContainText('Payment in progress 5.97 €')
  await expect(dialog(page, 'The payment has been completed 5.97 €')).toBeVisible()
})

test('what a member owes is settled by card, which the desk follows also without pushes', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find(({ tickets }) => tickets.length === 1)!
  Object.assign(client.tickets[0]!, { type: 'credit', credit: -4 - SILENT, full_credit: 50 })
  cutOff(service)
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Settle arrears' }).click()
  const question = dialog(page, 'Confirm')
  await question.locator('.v-select .v-field').click()
  await page.getByRole('option', { name: 'Card payment' }).click()
  await question.getByRole('button', { name: 'Confirm', exact: true }).click()
  await expect(payment(page)).toContainText('Payment in progress 4.97 €')
})

test('two desks take cards at once, and each sees how both payments end', async ({ page, browser, service }) => {
  const other = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  await Promise.all([signIn(page), signIn(other, 'manager')])
  const first = await pay(page, service, 3 + SILENT)
  const second = await pay(other, service, 5 + SILENT, 'manager')
  await expect(payment(page)).toContainText('5.97 €')

  first.finish()
  for (const desk of [page, other]) {
    const offer = dialog(desk, 'The payment has been completed 3.97 €')
    await offer.getByRole('button', { name: 'Complete the payment' }).click()
    await expect(payment(desk)).toContainText('Payment in progress 5.97 €')
  }
  second.finish(204)
  for (const desk of [page, other]) await expect(payment(desk)).toContainText('The payment was not completed 5.97 €')
  expect([first.taken.status, second.taken.status]).toEqual(['paid', 'failed'])

  // Only one of them asks for the card again.
  await payment(other).getByRole('button', { name: 'Repeat payment' }).click()
  await expect(payment(page)).toContainText('Payment in progress 5.97 €')
  await expect(dialog(page, 'The payment has been completed 5.97 €')).toBeVisible()
  expect(second.taken.status).toBe('paid')
})

// The service's times are those of its own place, half an hour apart from this one.
test.describe('at a desk in another time zone', () => {
  test.use({ timezoneId: 'Asia/Kolkata' })

  test('a sale is neither deleted nor paid in cash while a terminal asks for the card', async ({ page, service }) => {
    await signIn(page)
    await listens(service)
    const [gym] = service.gyms
    const client = gym!.clients.find((one) => one.tickets.length && !one.beeps.length)!
    checkInAndTell(service, gym!, client) // from it the desk learns what time it is in the gym
    await expect(page.locator('.beeps')).toContainText(client.user.name)
    const { finish } = await pay(page, service, 6 + SILENT)
    await page.goto('/gym/stats/sales')
    const sale = page.getByRole('row').filter({ hasText: '6.97' })
    const changes = ['Change payment method', 'Delete'].map((name) => sale.getByRole('button', { name }))
    await sale.getByRole('button', { name: 'Dotypay' }).click()
    await page.locator('.v-menu').getByRole('button', { name: 'Information' }).click()
    const verdict = page.getByRole('dialog').filter({ hasText: '(6.97 €)' })
    await expect(verdict).toContainText('Payment in progress')
    await verdict.getByRole('button', { name: 'Close' }).click()
    await page.keyboard.press('Escape')
    for (const change of changes) await expect(change).toHaveCount(0)
    finish(204)
    await page.reload()
    for (const change of changes) await expect(change).toBeVisible()
  })
})

test('a sale that a Wordline terminal has taken, or is asking the card for, is not changed to cash', async ({
  page,
  service,
}) => {
  const taken = { id: 1, amount: 76.9, status: 'created', created_at: now(), paid_at: null, print_data: null }
  Object.assign(saleOf(service, taken.amount), { dotypay_payment: null, wordline_payment: taken })
  await signIn(page)
  await page.goto('/gym/stats/sales')
  const sale = page.getByRole('row').filter({ hasText: '76.90' })
  const change = sale.getByRole('button', { name: 'Change payment method' })
  await expect(sale.getByRole('button', { name: 'Payment', exact: true })).toBeVisible()
  await expect(change).toHaveCount(0)
  taken.status = 'failed'
  await page.reload()
  const repeat = page.getByRole('button', { name: 'Repeat payment' })
  await sale.getByRole('button', { name: 'Payment', exact: true }).click()
  await expect(repeat).toBeVisible()
  await page.keyboard.press('Escape')
  await change.click()
  await page.locator('.v-menu .v-select .v-field').click()
  await page.getByRole('option', { name: 'Cash', exact: true }).click()
  await expect(sale).toContainText('Cash')
  await sale.getByRole('button', { name: 'Payment', exact: true }).click()
  await expect(page.getByText('The payment was not completed')).toBeVisible()
  await expect(repeat).toHaveCount(0)

  // The terminal takes the money after all: the cash goes back, and no terminal asks for the card again.
  taken.status = 'paid'
  await page.reload()
  await expect(sale).toContainText('Cash Also paid by card')
  await change.click()
  await page.locator('.v-menu .v-select .v-field').click()
  const byBank = page.getByRole('option', { name: 'Bank transfer' })
  await expect(byBank).toBeVisible()
  await expect(page.getByRole('option', { name: 'Card payment' })).toHaveCount(0)
  await byBank.click()
  await expect(change).toHaveCount(0)
  await expect(sale).not.toContainText('Also paid by card')
})

test('two desks see the same sale, and only one of them lets a terminal ask for its card', async ({
  page,
  browser,
  service,
}) => {
  saleOf(service, 7 + SILENT).dotypay_payment = null
  const other = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  await Promise.all([signIn(page), signIn(other, 'manager')])
  const [ownRow, otherRow] = [page, other].map((desk) => desk.getByRole('row').filter({ hasText: '7.97' }))
  await Promise.all([page, other].map((desk) => desk.goto('/gym/stats/sales')))
  await Promise.all([listens(service), listens(service, 'manager')])
  await expect(otherRow!.getByRole('button', { name: 'Change payment method' })).toBeVisible()

  await ownRow!.getByRole('button', { name: 'Dotypay payment' }).click()
  await page.getByRole('button', { name: 'Repeat payment' }).click()
  await expect(payment(other)).toContainText('Payment in progress 7.97 €')
  await expect(otherRow!.getByRole('button', { name: 'Change payment method' })).toHaveCount(0)
  await otherRow!.getByRole('button', { name: 'Dotypay payment' }).click()
  await expect(other.locator('.v-menu')).toContainText('Payment in progress')
  await expect(other.getByRole('button', { name: 'Repeat payment' })).toHaveCount(0)
})

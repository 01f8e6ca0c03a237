import type { Page } from '@playwright/test'
import { charges, comgatePayments } from '../service/demo/online-payments'
import { expect, holdBack, signIn, test } from './journey'

const PAGE = '/gym/administration/online-payments'

const card = (page: Page) => page.locator('.v-menu .v-card')
const refund = (page: Page) => card(page).getByRole('button', { name: 'Refund', exact: true })
const confirm = (page: Page) => card(page).getByLabel('I confirm the refund of')

test('the owner gives back half of a card payment, and a second press gives back nothing', async ({
  page,
  service,
}) => {
  const charge = charges(service.gyms[0]!)[0]!
  await signIn(page)
  await page.goto(PAGE)
  await page.getByRole('link', { name: 'Show' }).first().click()
  await expect(page.getByRole('heading', { name: charge.metadata.description })).toBeVisible()
  await page.getByRole('button', { name: 'Refund payment' }).click()
  await card(page).getByLabel('Refund amount').fill('19,5')
  await confirm(page).check()
  const send = await holdBack(page, '**/refund')
  const sent = page.waitForRequest('**/refund')
  await refund(page).press('Enter')
  await sent
  const release = await holdBack(page, `**/online-payments/${charge.id}`)
  send()
  await expect(page.getByText('19.50 EUR were refunded')).toBeVisible()
  await expect(card(page).getByLabel('Refund amount')).toBeFocused()
  await confirm(page).check()
  await expect(refund(page)).toBeDisabled()
  await expect(page.getByRole('button', { name: 'Additionally generate an invoice' })).toBeDisabled()
  release()
  await expect(card(page)).toContainText('Amount remaining to full refund 19.5')
  await expect(confirm(page)).not.toBeChecked()
  await expect(refund(page)).toBeDisabled()
  expect(charge.refunds.data).toEqual([{ amount: 1950 }])

  await confirm(page).check()
  await refund(page).click()
  await expect(card(page)).toContainText('The payment was fully refunded')
  await expect(refund(page)).toHaveCount(0)
  expect(charge.amount_refunded).toBe(charge.amount)
})

test('a refund in the list starts at what is left, and one without an answer is not repeated', async ({
  page,
  service,
}) => {
  const payments = comgatePayments(service.gyms[0]!)
  const index = payments.findIndex(({ amount_refunded }) => amount_refunded)
  const payment = payments[index]!
  const left = payment.amount - payment.amount_refunded
  await signIn(page)
  await page.goto(PAGE)
  await page.getByRole('tab', { name: 'Comgate' }).click()
  const row = page.locator('.records-table tbody tr:visible').nth(index)
  await row.getByRole('button', { name: 'Amount remaining to full refund' }).click()
  await expect(card(page).getByLabel('Refund amount')).toHaveValue(left.toFixed(2))
  await confirm(page).check()
  const mend = service.fail('refund', 'silence')
  await refund(page).click()
  await expect(page.getByText(/It may have gone through/i)).toBeVisible()
  await expect(confirm(page)).not.toBeChecked()
  mend()
  await confirm(page).check()
  await refund(page).click()
  await expect(card(page)).toHaveCount(0)
  await expect(row).toContainText(`Refunded ${payment.amount}`)
  expect(payment.amount_refunded).toBe(payment.amount)
})

test('a manager reads the payments, and refunds none', async ({ page }) => {
  await signIn(page, 'manager')
  await page.goto(`${PAGE}?navigation=comgate-payments`)
  const buttons = page.getByRole('button', { name: 'Only the owner can refund payments' })
  await expect(buttons.first()).toHaveAttribute('aria-disabled', 'true')
  await buttons.first().click({ force: true })
  await expect(card(page)).toHaveCount(0)
})

test('the period of the documents stays chosen when its menu closes', async ({ page }) => {
  const open = page.getByRole('button', { name: 'Download documents in the period' }).first()
  const from = card(page).getByLabel('Date from')
  await signIn(page)
  await page.goto(PAGE)
  await open.click()
  await from.fill('1.2.2026')
  await page.keyboard.press('Escape')
  await expect(from).toHaveCount(0)
  await open.click()
  await expect(from).toHaveValue('01.02.2026')
})

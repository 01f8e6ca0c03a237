import type { Page } from '@playwright/test'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'
import { scan } from './scan'

test.use({ serviceWorkers: 'allow' }) // the offline copy opens in an outage

const WATER = '2000012340000' // 1.20 €, and 0.15 € for the bottle
const BAR = '2000012340005'

const dialog = (page: Page) => page.getByRole('dialog')
const lines = (page: Page) => dialog(page).locator('.sale-line')
const save = (page: Page) => dialog(page).last().getByRole('button', { name: 'Save', exact: true }).click()
const openAccounts = (page: Page) => page.getByRole('link', { name: /^Open accounts: / })

test('a Monday evening at the desk: what is sold, owed and put right agrees in the cash register at its end', async ({
  page,
  context,
  service,
}) => {
  const gym = service.gyms[0]!
  const outside = gym.clients.filter((one) => one.card_number && !isInGym(one) && one.tickets.length === 1)
  const [forgetful, hasty, last] = outside.filter(({ tickets }) => tickets.some(isValid))
  const expired = outside.find(({ tickets, categories }) => tickets[0]!.credit === 0 && !categories.length)!
  const { price } = gym.templates.find(({ id }) => id === expired.tickets[0]!.base_ticket_id)!
  const cash = gym.cashMovements.find(({ cash_register_id }) => cash_register_id === null)!.final_state
  const accounts = gym.receipts.length
  const latest = page.locator('.beeps article').first()

  await signIn(page, 'manager')
  await listens(service, 'manager')
  await expect(page.locator('.scanner-target')).toBeFocused()
  await scan(page, expired.card_number!)
  await expect(latest).toContainText('Membership inactive')
  await latest.getByRole('button', { name: 'Memberships' }).click()
  await page.locator('.v-menu').getByRole('button', { name: 'Charge', exact: true }).click()
  await dialog(page).getByRole('button', { name: 'Charge membership', exact: true }).click()
  await expect(dialog(page)).toHaveCount(0)
  expect(expired.tickets.some(isValid)).toBe(true)
  await page.keyboard.press('Escape')

  // A member without the card is found by name, while others come in.
  await page.getByRole('textbox', { name: 'Start typing the client name' }).fill(forgetful!.user.name)
  const results = page.locator('.search-results')
  const found = results.locator('.v-list-item').filter({ hasText: forgetful!.card_number! })
  await expect(found).toBeVisible()
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${hasty!.uuid}`)
  const message = page.locator('.snack-message').filter({ hasText: hasty!.user.name })
  await expect(message).toBeVisible()
  const [list, strip] = await Promise.all([results.boundingBox(), message.boundingBox()])
  expect(strip!.x).toBeGreaterThan(list!.x + list!.width)
  await found.getByRole('button', { name: 'Check-in' }).click()
  await dialog(page).getByRole('button', { name: 'Register manual check-in/out' }).click()
  await dialog(page).getByRole('button', { name: 'Edit items' }).click()
  await dialog(page).getByRole('button', { name: 'Mineral water' }).first().click()
  await expect(lines(page)).toHaveCount(2)
  await save(page)
  await expect(lines(page)).toHaveCount(0)
  await dialog(page).getByRole('button', { name: 'Close' }).last().click()
  await expect(found.getByRole('button', { name: 'Check-out' })).toBeFocused() // or the next card would be searched for

  // The member leaves before the drink is paid, so it is paid from the open accounts.
  await scan(page, forgetful!.card_number!)
  await expect(openAccounts(page)).toHaveAccessibleName(`Open accounts: ${accounts + 1}`)
  await latest.getByRole('button', { name: 'Close the bill' }).click()
  await save(page)
  await expect(openAccounts(page)).toHaveAccessibleName(`Open accounts: ${accounts}`)

  // The network drops in the middle of a sale.
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await expect(dialog(page).getByLabel('Add a product')).toBeFocused()
  await scan(page, WATER)
  await expect(lines(page)).toHaveCount(2)
  await context.setOffline(true)
  await expect(page).toHaveURL('/offline-backup', { timeout: 30_000 }) // by the real clock, which tells scans from typing
  await scan(page, BAR)
  await expect(lines(page)).toHaveCount(3)
  await context.setOffline(false)
  await expect(page).toHaveURL('/')
  await save(page)
  await expect(dialog(page)).toHaveCount(0)

  // The sale was in fact paid with a voucher, so it is corrected.
  await page.getByRole('link', { name: 'Sales', exact: true }).click()
  const sale = page.getByRole('row').filter({ hasText: '4.25' })
  await sale.getByRole('button', { name: 'Change payment method' }).click()
  await page.locator('.v-menu .v-field').click()
  await page.getByRole('option', { name: 'Voucher' }).click()
  await expect(sale).toContainText('Voucher')

  await page.getByRole('link', { name: 'Cash register' }).click()
  await expect(page.locator('.current-cash')).toHaveText(`${(cash + price + 1.35).toFixed(2)} €`)

  await page.locator('.profile-name').click()
  await page.locator('.v-menu').getByRole('button', { name: 'Switch account' }).click()
  await dialog(page).getByLabel('Simona Kučerová').check()
  await dialog(page).getByLabel('Password', { exact: true }).fill('demo-kavoro')
  await page.keyboard.press('Enter')
  await expect(page.locator('.profile-name')).toHaveText('Simona Kučerová')
  await scan(page, last!.card_number!)
  await expect(latest).toContainText(last!.user.name)
})

import type { Page } from '@playwright/test'
import { isInGym, refusalOf } from '../service/visits'
import { expect, listens, signIn, test } from './journey'
import { scan } from './scan'

const WATER = { id: 1, code: '2000012340000' }

const dialog = (page: Page) => page.getByRole('dialog')
const lines = (page: Page) => dialog(page).locator('.sale-line')
const notice = (page: Page) => page.locator('.v-snackbar__content')

test('a drink is scanned and paid in cash: there is change, the stock falls and the till fills', async ({
  page,
  service,
}) => {
  const [gym] = service.gyms
  const stock = () => gym!.products.find(({ id }) => id === WATER.id)!.sum
  const cash = () => gym!.cashMovements.find(({ cash_register_id }) => cash_register_id === null)!.final_state
  const before = { stock: stock(), cash: cash() }

  await signIn(page)
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await expect(dialog(page).getByLabel('Add a product')).toBeFocused()
  await scan(page, WATER.code)
  await expect(lines(page), 'with the deposit of its bottle').toHaveCount(2)
  await scan(page, WATER.code)
  await expect(dialog(page).getByText('~2.70 €')).toBeVisible()

  await dialog(page).getByLabel('Paid in cash').fill('5')
  await expect(dialog(page).getByText('2.30 €')).toBeVisible()
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(notice(page)).toContainText('created')
  expect(stock()).toBe(before.stock - 2)
  expect(cash()).toBeCloseTo(before.cash + 2.7)
})

test('a member takes things on an account, which moves, stays open, and is paid by card later', async ({
  page,
  service,
}) => {
  const [gym] = service.gyms
  await signIn(page)
  await page.goto('/gym/warehouse/opened-receipts')
  await page.getByRole('button', { name: 'Open the account' }).click()
  await page.getByRole('textbox', { name: "Start typing the client's name, email" }).fill('lukas.novak@')
  await page.locator('.v-menu').getByText('lukas.novak@').click()
  const account = page.locator('.open-accounts > :last-child .account-row').filter({ hasText: 'lukas.novak@' })

  await account.getByRole('button', { name: 'Edit items' }).click()
  await dialog(page).getByLabel('Add a product').fill('banan')
  await page.keyboard.press('Enter')
  await expect(lines(page)).toHaveCount(1)
  await dialog(page).getByRole('button', { name: 'One more' }).click()
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(account).toContainText('Edit items (1)')

  // The items of another member are moved to the same account.
  const visit = page.locator('.open-accounts > :first-child .account-row').filter({ hasText: 'Edit items (' }).first()
  await visit.getByRole('button', { name: 'Edit items' }).click()
  await dialog(page).getByRole('button', { name: 'Move to another account' }).click()
  const target = page.locator('.move-targets > :nth-child(2) .account-row').filter({ hasText: 'lukas.novak@' })
  await target.getByRole('button', { name: 'Move' }).click()
  await page.getByRole('button', { name: 'Confirm transfer', exact: true }).click()
  await expect(dialog(page)).toHaveCount(0)
  await page.reload()
  await expect(account).not.toContainText('Edit items (1)')

  const open = gym!.receipts.length
  await account.getByRole('button', { name: 'Close the bill' }).click()
  await expect(dialog(page)).toContainText('Banana: 2x 0.60 €')
  await dialog(page).locator('.v-select .v-field').click()
  await page.getByRole('option', { name: 'Card payment' }).click()
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(account).toHaveCount(0)
  expect(gym!.receipts).toHaveLength(open - 1)
  expect(gym!.orders[0]).toMatchObject({ payment_method: 'card_payment', connectable_id: expect.any(Number) })
})

test('the open accounts follow a crowd at the door without asking for all of them each time', async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  await signIn(page)
  await page.goto('/gym/warehouse/opened-receipts')
  const present = page.locator('.open-accounts > :first-child')
  await expect(present.getByRole('listitem').first()).toBeVisible()
  await listens(service)

  let asked = 0
  page.on('request', (sent) => void (sent.url().endsWith('/manager/receipts') && asked++))
  const comers = gym.clients.filter((client) => !isInGym(client) && !refusalOf(gym, client)).slice(0, 12)
  for (const { card_number } of comers) await request.post(`/api/v1/reader/pip/${gym.uuid}/${card_number}`)
  await expect(present).toContainText(comers.at(-1)!.user.email!)
  expect(asked).toBeLessThan(comers.length / 2)
})

test('the desk counts what is on the account that somebody has left open', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(
    (one) => isInGym(one) && one.beeps[0]!.products.length > 1 && !one.beeps[0]!.ticket_id,
  )!
  const count = client.beeps[0]!.products.length
  const account = page.locator('.beep').filter({ hasText: client.user.name }).first().getByText('Account to close')
  await signIn(page, 'manager')
  await listens(service, 'manager')
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  await expect(account).toContainText(`(${count})`)
  await account.click()
  await lines(page).first().getByRole('button').last().click()
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(account).toContainText(`(${count - 1})`)
})

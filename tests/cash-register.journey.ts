import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

const rows = (page: Page) => page.locator('.records-table tbody:not(.records-waiting) tr')
const dialog = (page: Page) => page.getByRole('dialog')
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save', exact: true }).click()

async function move(page: Page, type: 'Deposit' | 'Withdrawal', amount: string, note = '') {
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await dialog(page).locator('.v-select .v-field').click()
  await page.getByRole('option', { name: type }).click()
  await dialog(page).getByLabel('Amount').fill(amount)
  await dialog(page).getByLabel('Note').fill(note)
  await save(page)
  await expect(dialog(page)).toHaveCount(0)
}

/** How much cash came in today, according to a list of sales. */
async function takings(page: Page, tab: string) {
  const today = new Date().toLocaleDateString('sv')
  const answer = page.waitForResponse(/manager\/(orders|tickets\/sales)\?/)
  await page.goto(`/gym/stats/sales?navigation=${tab}&from=${today}&to=${today}&methods=cash&visibility=all`)
  const { total } = (await (await answer).json()) as { total: number }
  await expect(page.locator('.sales-total span')).toHaveText(total ? [`${total.toFixed(2)} €`] : [])
  return total
}

test('the register is counted at night: it agrees with the sales, and the takings go to the safe', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await dialog(page).getByLabel('Add a product').fill('shaker')
  await page.keyboard.press('Enter')
  await save(page)
  await expect(dialog(page)).toHaveCount(0)
  const change = 100 // is in the register every morning
  const cash = change + (await takings(page, 'orders-list')) + (await takings(page, 'tickets-list'))
  expect(service.gyms[0]!.orders[0]!.payment_method).toBe('cash')

  await page.goto('/gym/warehouse/cash-register')
  const balance = page.locator('.current-cash')
  await expect(balance).toHaveText(`${cash.toFixed(2)} €`)

  // Somebody goes on pressing until the dialog is gone.
  await page.evaluate(() => {
    const press = () => document.querySelector<HTMLElement>('.v-dialog:not(.v-overlay--active) [type=submit]')?.click()
    new MutationObserver(press).observe(document.body, { subtree: true, attributes: true })
  })
  await move(page, 'Withdrawal', '20,50', 'To the save')
  await expect(balance).toHaveText(`${(cash - 20.5).toFixed(2)} €`)
  await expect(rows(page).first()).toContainText('-20.5')

  await rows(page).first().getByRole('button', { name: 'Update' }).click()
  await expect(dialog(page).getByLabel('Amount')).toBeDisabled()
  await dialog(page).getByLabel('Note').fill('To the safe')
  await save(page)
  await expect(rows(page).first()).toContainText('To the safe')
})

test('the owner adds a register, which has cash of its own and can be removed only when it is empty', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/warehouse/cash-register')
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  await page.getByRole('button', { name: 'Create a new cash register' }).click()
  await dialog(page).getByLabel('Title').fill('Kiosk')
  await save(page)
  await tab('Kiosk').click()
  await expect(rows(page)).toHaveCount(0)
  await move(page, 'Deposit', '50')
  await expect(rows(page).first()).toContainText('+50')

  await page.reload()
  await expect(tab('Kiosk')).toHaveAttribute('aria-selected', 'true')
  await expect(page.locator('.current-cash')).toHaveText('50.00 €')

  const remove = async () => {
    await tab('Kiosk').locator('+ button').click()
    await dialog(page).getByRole('button', { name: 'Delete' }).click()
    await page.getByRole('button', { name: 'Confirm removal' }).click()
  }
  await remove()
  await expect(page.getByText('There is still cash in this register.')).toBeVisible()
  await page.getByRole('button', { name: 'Cancel' }).last().click()
  await expect(dialog(page)).toHaveCount(1)
  await page.getByRole('button', { name: 'Cancel' }).click()
  await move(page, 'Withdrawal', '50')
  await expect(page.locator('.current-cash')).toHaveText('0.00 €')
  await remove()
  await expect(tab('Kiosk')).toHaveCount(0)
  await expect(tab('Default cash register')).toHaveAttribute('aria-selected', 'true')
  await expect(page.locator('.current-cash')).not.toHaveText('0.00 €')
})

test('a manager can correct only movements of their own', async ({ page, service }) => {
  const [gym] = service.gyms
  await signIn(page, 'manager')
  await page.goto('/gym/warehouse/cash-register')
  await move(page, 'Deposit', '5')
  const [own] = gym!.cashMovements
  gym!.cashMovements.unshift({ ...own!, id: 999_999, evided_by_id: own!.evided_by_id + 1 })
  await page.reload()
  await expect(rows(page).nth(1).getByRole('button', { name: 'Update' })).toHaveCount(1)
  await expect(rows(page).nth(0).getByRole('button', { name: 'Update' })).toHaveCount(0)
})

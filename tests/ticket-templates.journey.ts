import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

const rows = (page: Page) => page.locator('.records-table:visible tbody:not(.records-waiting) tr')
const dialog = (page: Page) => page.getByRole('dialog')
const search = (page: Page, text: string) => page.getByRole('textbox', { name: 'Search for a membership' }).fill(text)
async function choose(page: Page, field: string, option: string) {
  await dialog(page).locator('.v-select', { hasText: field }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

test('the owner makes a monthly pass with a rule, corrects it, puts it first and hides it', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/tickets?navigation=rules')
  await page.getByRole('button', { name: 'Add rule' }).click()
  await expect(page.getByLabel('Title')).toBeFocused()
  await page.keyboard.type('Lunch for less')
  await page.keyboard.press('Enter')
  await choose(page, 'Type of time restriction', 'Time window')
  await page.getByLabel('Time from').fill('11')
  await page.getByLabel('Time to').fill('1330')
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('textbox', { name: 'Price' }).fill('-1,5')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(rows(page).filter({ hasText: 'Lunch for less' })).toContainText('-1.5')

  await page.getByRole('tab', { name: 'Templates' }).click()
  await page.getByRole('button', { name: 'Add membership template' }).click()
  await choose(page, 'Type *', 'Period')
  await page.getByLabel('Title').fill('Lunch pass')
  await page.keyboard.press('Enter')
  await choose(page, 'Automatic validity', 'Monthly (according to the current month)')
  await expect(page.getByLabel('Number of days')).toBeHidden()
  await page.getByRole('button', { name: 'Continue' }).click()
  await choose(page, 'Rules', 'Lunch for less')
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Save' }).click()

  // The service refuses a missing price, so the dialog goes back to the step that asks for it.
  await expect(page.getByLabel('Price with VAT')).toBeFocused()
  await page.keyboard.type('39,9', { delay: 60 }) // faster digits would count as a scan
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(dialog(page)).toHaveCount(0)

  await search(page, 'lunch')
  const pass = rows(page).filter({ hasText: 'Lunch pass' })
  await expect(pass).toContainText('Count: 1')
  await expect(pass).toContainText('39.90 € (20%)')
  await pass.getByRole('button', { name: 'Update' }).click()
  await expect(page.getByLabel('Title')).toBeFocused() // the dialog moves the focus there once it is open
  await page.getByLabel('Price with VAT').fill('42')
  await page.keyboard.press('Enter')
  await expect(pass).toContainText('42.00 €')

  await page.getByRole('button', { name: 'Change order' }).click()
  const items = dialog(page).getByRole('listitem')
  await items.filter({ hasText: 'Lunch pass' }).hover() // waits until the dialog is fully open
  const first = (await items.first().boundingBox())!
  await page.mouse.down()
  await page.mouse.move(first.x + 50, first.y + 2, { steps: 5 })
  await expect(items.first()).toContainText('Lunch pass')
  await page.mouse.up()
  await items.first().getByRole('button').press('ArrowDown')
  await expect(items.nth(1)).toContainText('Lunch pass')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await search(page, '')
  await expect(rows(page).nth(1)).toContainText('Lunch pass')

  await pass.getByRole('button', { name: 'Lunch pass' }).click()
  await page.getByLabel('Hide membership').check()
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(pass).toHaveCount(0)
  await page.getByLabel('Show hidden').check()
  await expect(pass).toBeVisible()
  await pass.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(pass).toHaveCount(0)
})

test('a yearly membership is paid in instalments, which a shorter one is not', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/tickets')
  const settings = (name: string) =>
    rows(page).filter({ hasText: name }).getByRole('button', { name: 'Set up recurring' })
  await search(page, 'ly membership')
  await settings('Quarterly membership').click()
  await expect(dialog(page)).toContainText('Quarterly membership')
  await choose(page, 'Payment type', 'Online payment only')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(settings('Quarterly membership')).toHaveClass(/text-success/)
  await expect(settings('Monthly membership')).toHaveCount(0)

  await settings('Quarterly membership').click()
  await expect(dialog(page)).toContainText('Online payment only')
  await dialog(page).getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(settings('Quarterly membership')).not.toHaveClass(/text-success/)
})

test('a manager may only look', async ({ page }) => {
  await signIn(page, 'manager')
  await page.goto('/gym/tickets?navigation=rules')
  await expect(page.getByRole('tab')).toHaveText(['Templates'])
  await expect(page.getByRole('button', { name: 'Add membership template' })).toHaveCount(0)
  const pass = rows(page).filter({ hasText: 'Single entry' })
  await expect(pass.getByRole('button', { name: 'Update' })).toBeDisabled()

  await pass.getByText('Single entry').click()
  await expect(page.getByLabel('Number of entries')).toHaveValue('1')
  await expect(page.getByLabel('Number of entries')).not.toBeEditable()
  await expect(dialog(page).getByRole('button', { name: 'Save' })).toHaveCount(0)
})

import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

const rows = (page: Page) => page.locator('.records-table:visible tbody:not(.records-waiting) tr')
const row = (page: Page, name: string) => rows(page).filter({ hasText: name })
const dialog = (page: Page) => page.getByRole('dialog')
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save', exact: true })
const search = (page: Page, text: string) => page.getByRole('textbox', { name: 'Search', exact: true }).fill(text)
async function choose(page: Page, field: string, option: string) {
  await dialog(page).locator('.v-select', { hasText: field }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

test('a drink is made with its recipe and sold at the desk, and what went into it leaves the stock', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/warehouse/products')
  await page.getByRole('button', { name: 'Add a product' }).click()
  await expect(page.getByLabel('Title')).toBeFocused()
  await page.keyboard.type('Recovery drink')
  await choose(page, 'Type *', 'Product (No stock)')
  await choose(page, 'Unit', 'Milliliter')
  await page.getByLabel('Unit quantity').fill('400')
  await page.getByLabel('Price with VAT *', { exact: true }).fill('4,5')
  await scan(page, '8590001110007')
  await expect(page.getByRole('textbox', { name: 'Barcode' })).toHaveValue('8590001110007')
  await save(page).click()
  await expect(dialog(page)).toHaveCount(0)

  const drink = row(page, 'Recovery drink')
  await expect(drink).toContainText('4.50 € (20%)')
  await drink.getByRole('button', { name: 'Set', exact: true }).click()
  await page.getByLabel('Product component').fill('whey')
  await page.keyboard.press('Enter')
  await page.getByLabel('Quantity (units)').fill('0,05')
  await expect(dialog(page)).toContainText('50 g')
  await save(page).click()
  await expect(drink.getByRole('button', { name: 'Update 1' })).toBeVisible()
  await expect(row(page, 'Whey protein')).toContainText('6 (6 kg)')

  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await scan(page, '8590001110007')
  await scan(page, '8590001110007')
  await expect(dialog(page).getByText('~9.00 €')).toBeVisible()
  await save(page).click()
  await expect(dialog(page)).toHaveCount(0)
  await page.reload()
  await expect(row(page, 'Whey protein')).toContainText('5.9 (5.9 kg)')

  await search(page, 'recovery')
  await drink.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(page.getByText('We could not find any results')).toBeVisible()
})

test('the owner corrects what was paid for water, one price after the other', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/warehouse/products?search=mineral')
  await rows(page).getByRole('button', { name: 'Purchase price' }).click()
  const fields = dialog(page).getByLabel('Purchase price')
  await fields.nth(0).fill('0,8')
  await fields.nth(1).fill('0,9')
  await expect(dialog(page).getByText('Unsaved changes')).toHaveCount(2)
  await dialog(page).getByRole('button', { name: 'Save' }).first().click()
  await page.getByRole('button', { name: 'Update purchase price' }).click()
  await expect(dialog(page).getByText('Unsaved changes')).toHaveCount(1)
  await expect(fields.nth(0)).toHaveValue('0.80')
  await expect(fields.nth(1), 'what waits stays').toHaveValue('0.90')
})

test('products come from a spreadsheet and from the point of sale', async ({ page, service }) => {
  await signIn(page, 'operator')
  const csrf = (await page.context().cookies()).find(({ name }) => name === 'XSRF-TOKEN')!.value
  const started = await page.request.post(`${service.url}/api/v2/admin/impersonate/start`, {
    headers: { 'X-XSRF-TOKEN': decodeURIComponent(csrf) },
    data: { type: 'gym', id: 1, as: 'owner' },
  })
  expect(started.ok()).toBe(true)
  await page.evaluate(() => localStorage.setItem('auth.language', 'en')) // the back office speaks Slovak

  await page.goto('/gym/warehouse/products')
  await page.getByRole('button', { name: 'Import', exact: true }).click()
  await page.locator('input[type=file]').setInputFiles('tests/products.xlsx')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(row(page, 'Oat bar')).toContainText('1.80 € (10%)')

  await page.getByRole('button', { name: 'Synchronize products from Dotypos' }).click()
  await page.getByRole('button', { name: 'Synchronize', exact: true }).click()
  await dialog(page).getByLabel('Select all').click()
  await expect(dialog(page).getByRole('button', { name: 'Synchronize' })).toBeDisabled()
  const apple = dialog(page).getByRole('row', { name: 'Apple' })
  await apple.getByRole('checkbox').check()
  await apple.getByRole('button', { name: 'Create new product' }).click()
  await page.keyboard.type('shak', { delay: 50 })
  await page.getByRole('option', { name: 'Shaker' }).click()
  await dialog(page).getByRole('button', { name: 'Synchronize' }).click()
  await expect(apple).toContainText('Product is synchronized')
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await search(page, 'apple')
  await expect(rows(page)).toHaveCount(1)
})

import type { Locator, Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

const focused = (page: Page) => page.locator(':focus')

test('the focus of a removed row goes to the next one, then to the list, and presses nothing by itself', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  const rows = page.locator('.records-table tbody:not(.records-waiting) tr')
  await expect(rows).toHaveCount(2)
  const second = await rows.nth(1).locator('td').first().innerText()

  await rows.first().getByRole('button', { name: 'Delete' }).press('Enter')
  await page.getByRole('button', { name: 'Confirm removal' }).press('Enter')
  await expect(rows).toHaveCount(1)
  await expect(rows.getByRole('button', { name: 'Delete' })).toBeFocused()
  await expect(async () => {
    await page.keyboard.press('Enter') // the button ignores it for a moment, in case the key is held down
    await expect(page.getByRole('dialog')).toContainText(second, { timeout: 500 })
  }).toPass()
  await page.getByRole('button', { name: 'Confirm removal' }).press('Enter')
  await expect(page.locator('.records').getByRole('button', { name: 'Add supplier' })).toBeFocused()
})

test('the first Tab leads to a link that skips the navigation, and the name of an opened client has the focus', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  await page.keyboard.press('Tab')
  await expect(focused(page)).toHaveText('Skip to content')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()

  await page.getByPlaceholder('Start typing the client name').fill('natalia.vargova')
  await page.locator('.search-results .v-list-item--link', { hasText: 'natalia.vargova@' }).press('Enter')
  await expect(page.getByRole('heading', { level: 1, name: 'Natália Vargová' })).toBeFocused()
})

test('a message is written without a mouse: Tab leads past the tools, the arrows through them', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/communication')
  await page.getByRole('button', { name: 'Create a new bulk message' }).press('Enter')
  const text = page.getByRole('textbox', { name: 'Message text' })
  await expect(text).toBeVisible()
  await page.getByRole('textbox', { name: 'Subject' }).press('Tab')
  await page.keyboard.press('ArrowLeft')
  await expect(focused(page)).toHaveClass(/ql-clean/)
  for (let step = 0; step < 4; step++) await page.keyboard.press('ArrowRight')
  await expect(focused(page)).toHaveClass(/ql-bold/)
  await page.keyboard.press('Tab')
  await expect(text).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(focused(page)).toHaveClass(/ql-bold/)
})

test('a locker is changed without a mouse, and the focus is back at the button that asked', async ({ page }) => {
  await signIn(page)
  const tile = page
    .getByRole('main')
    .getByRole('button', { name: /^\d+: Occupied \S/ })
    .first()
  await tile.press('Enter')
  await page.keyboard.press('Tab')
  await expect(focused(page)).toHaveAttribute('href', /clients/)
  await page.keyboard.press('Escape')
  await expect(tile).toBeFocused()

  const change = page.locator('.beeps').getByRole('button', { name: 'Change locker' }).first()
  await change.press('Enter')
  await expect(focused(page)).toHaveAccessibleName(/Click to change/)
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(change).toBeFocused()
})

test('the arrows lead through the products that were found, not through all of them', async ({ page }) => {
  await signIn(page)
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByLabel('Add a product')).toBeFocused()
  await page.keyboard.type('Espr', { delay: 60 })
  await expect(page.getByRole('option')).toHaveCount(1)
  await page.keyboard.press('ArrowDown')
  await expect(page.getByRole('option', { name: 'Espresso' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(dialog.locator('.sale-line')).toContainText('Espresso')
})

const press = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true }).first().click()
const addMembership = (page: Page) => press(page.locator('.tickets-card'), 'Add membership')
async function addTimes(page: Page, device: string) {
  await press(page.getByRole('row', { name: device }), 'Settings')
  await press(page.locator('.v-menu'), 'Add')
}
const DEVICES = '/gym/administration/integrations?navigation=door-access-locks'

for (const [what, address, open, fields] of [
  [
    'all coming classes',
    '/gym/events',
    async (page) => {
      await press(page.locator('.template-row'), 'Action')
      await page.getByText('Bulk edit created events').click()
    },
    { 'Title *': 'Spinning', 'Capacity *': '12' },
  ],
  ['a bill', '/gym/warehouse/opened-receipts', (page) => press(page, 'Close the bill'), { 'Paid in cash': '50' }],
  [
    'a membership',
    '/gym/clients/1001',
    async (page) => {
      await addMembership(page)
      await page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
    },
    { Price: '35', 'Paid in cash': '50' },
  ],
  [
    'a custom membership',
    '/gym/clients/1001',
    async (page) => {
      await addMembership(page)
      await page.getByRole('tab', { name: 'Charge a custom membership' }).click()
      await page.getByLabel('Title *').fill('Trial')
    },
    { 'Number of days *': '5', 'Title *': 'Trial week' },
  ],
  ['the hours of a door', DEVICES, (page) => addTimes(page, 'Squash court'), { 'Time from *': '0:00' }],
  ['the rule of a turnstile', DEVICES, (page) => addTimes(page, 'Turnstile'), { Title: 'Cleaning' }],
  [
    'a delivery',
    '/gym/warehouse/receipt-cards',
    async (page) => {
      await press(page, 'Add movement')
      await page.getByRole('combobox', { name: 'Add a product' }).fill('whey')
      await page.keyboard.press('Enter')
      await expect(page.getByLabel('Count', { exact: true })).toBeVisible()
    },
    { 'Invoice number': 'F-77', 'Movement number': '12', 'Processed by *': 'Eva' },
  ],
  [
    'a document',
    '/gym/administration/shared-documents',
    async (page) => {
      await press(page.getByRole('row', { name: 'Draft of the price list' }), 'Sharing')
      await page.locator('.v-menu .v-select', { hasText: 'Type' }).locator('.v-field').click()
      await page.getByRole('option', { name: 'Clients' }).click()
    },
    { 'Title *': 'House rules' },
  ],
] satisfies [string, string, (page: Page) => Promise<void>, Record<string, string>][])
  test(`Enter doesn't send ${what} before everything is typed and read`, async ({ page }) => {
    await page.addInitScript(() => addEventListener('submit', () => void (document.body.dataset.sent = '')))
    await signIn(page)
    await page.goto(address)
    await open(page)
    for (const [name, text] of Object.entries(fields)) {
      const field = page.locator('.v-overlay--active').getByLabel(name, { exact: true })
      await field.fill(text)
      await field.press('Enter')
      await expect(page.locator('body'), name).not.toHaveAttribute('data-sent')
    }
  })

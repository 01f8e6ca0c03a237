import type { Page } from '@playwright/test'
import { finishDotypay } from '../service/terminals'
import { expect, listens, signIn, test } from './journey'

/** The terminal keeps silent about an amount with these cents. */
const SILENT = 14.97

const dialog = (page: Page) => page.getByRole('dialog')
const rows = (page: Page) => page.locator('.records-table tbody:not(.records-waiting) tr')

test('a member comes back for the receipt of a sale: it is found, and printed twice', async ({
  page,
  context,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/stats/sales')
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await dialog(page).getByLabel('Add a product').fill('gloves')
  await page.keyboard.press('Enter')
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(rows(page).first()).toContainText('Gym gloves')
  await page.locator('.page-header-dial button').first().click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect(rows(page).first()).toContainText('Gym gloves')

  await rows(page).first().getByRole('button', { name: 'Print receipt' }).click()
  await expect(dialog(page)).toContainText('1x Gym gloves')
  await dialog(page).getByLabel('Number of copies').fill('2')

  // Nobody answers the system's print dialog here.
  await context.addInitScript(() => (window.print = () => document.body.setAttribute('data-printed', 'yes')))
  const opened = context.waitForEvent('page')
  await dialog(page).getByRole('button', { name: 'Print receipt' }).click()
  const paper = await opened
  await expect(paper.locator('[data-printed]')).toHaveCount(1)
  await expect(paper.getByText('1x Gym gloves')).toHaveCount(2)
  await expect(paper.getByText('14.90 €')).toHaveCount(4)
  const closed = paper.waitForEvent('close')
  await paper.evaluate(() => void setTimeout(() => dispatchEvent(new Event('afterprint'))))
  await closed
  const [order] = service.gyms[0]!.orders
  expect(order!.total_price_discounted).toBe(14.9)
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()

  // While the terminal waits for the card, nobody can be charged a second time.
  await listens(service)
  order!.items[0]!.pivot.price = SILENT
  await rows(page).first().getByRole('button', { name: 'Change payment method' }).click()
  await page.locator('.v-menu .v-select .v-field').click()
  await page.getByRole('option', { name: 'Card payment' }).click()
  await rows(page).first().getByRole('button', { name: 'Dotypay payment' }).click()
  const menu = page.locator('.v-menu').filter({ hasText: `KV${order!.dotypay_payment!.id}` })
  await expect(menu).toContainText('Payment in progress')
  await expect(menu.getByRole('button', { name: 'Repeat payment' })).toHaveCount(0)
  finishDotypay(service, service.gyms[0]!, order!.dotypay_payment!, 208)
  await expect(menu.getByRole('button', { name: 'Repeat payment' })).toBeVisible()
})

test('an owner narrows the sales; filters that a list does not know are off there', async ({ page }) => {
  const asked: [path: string, body: Record<string, unknown>][] = []
  page.on('request', (request) => {
    if (/orders\?|sales\?/.test(request.url())) asked.push([new URL(request.url()).pathname, request.postDataJSON()])
  })
  await signIn(page)
  await page.goto('/gym/stats/sales?page=2')
  await expect(rows(page)).toHaveCount(20)
  await expect(page.getByText(/^21 - 40 of/)).toBeVisible()

  asked.length = 0
  await page.getByLabel('Show only pending card payments').click()
  await page.locator('.v-select').filter({ hasText: 'Sales without records' }).locator('.v-field').click()
  await page.getByRole('option', { name: 'All', exact: true }).click()
  await expect(page.getByText(/^1 - \d+ of/)).toBeVisible()
  await expect.poll(() => asked.at(-1)?.[1]).toMatchObject({ only_unpaid_dotypay: true, no_sale_evidence: 'all' })

  await page.locator('.v-select').filter({ hasText: 'Transaction type' }).locator('.v-field').click()
  await page.getByRole('option', { name: 'Cash', exact: true }).click()
  await page.keyboard.press('Escape')
  await expect.poll(() => asked.at(-1)?.[1]).toMatchObject({ only_unpaid_dotypay: 0, payment_methods: ['cash'] })
  await expect(page.getByLabel('Show only pending card payments')).toHaveCount(0)

  await page.getByRole('tab', { name: 'Products' }).click()
  await expect.poll(() => asked.at(-1)?.[0]).toContain('products/sales')
  await page.reload()
  await expect(page.getByRole('tab', { name: 'Products' })).toHaveAttribute('aria-selected', 'true')
  await expect(rows(page).first()).toContainText('Cash')
})

test('staff other than owners start with today, and see no cancelled sales', async ({ page }) => {
  await signIn(page, 'trainer')
  const first = page.waitForRequest(/manager\/orders/)
  await page.goto('/gym/stats/sales')
  const { date_from, date_to } = (await first).postDataJSON()
  expect(date_from).toBe(date_to)
  await expect(page.getByRole('tab', { name: 'Products' })).toBeVisible()
  await expect(page.getByRole('tab', { name: 'Cancelled sales' })).toHaveCount(0)
  await expect(page.getByText('Sales without records')).toHaveCount(0)
})

test('a mistaken sale is put right: how and when it was paid, its invoice; in the end it is deleted', async ({
  page,
  service,
}) => {
  const [gym] = service.gyms
  const cash = () => gym!.cashMovements.find(({ cash_register_id }) => cash_register_id === null)!.final_state
  const shakers = () => gym!.products.find(({ name }) => name === 'Shaker')!.sum
  const before = { cash: cash(), shakers: shakers() }
  await signIn(page)
  await page.goto('/gym/stats/sales')
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await dialog(page).getByLabel('Add a product').fill('shaker')
  await page.keyboard.press('Enter')
  await dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
  await expect(dialog(page)).toHaveCount(0)
  expect(cash()).toBeCloseTo(before.cash + 6.5)
  await page.reload()

  const sale = rows(page).filter({ hasText: 'Shaker' }).first()
  const press = (name: string) => sale.getByRole('button', { name }).click()
  const choose = async (method: string) => {
    await page.locator('.v-menu .v-select .v-field').click()
    await page.getByRole('option', { name: method }).click()
  }
  const accept = service.fail('payment-method', 422, { errors: { payment_method: ['The day is closed.'] } })
  await press('Change payment method')
  await choose('Bank transfer')
  await expect(page.getByText('The day is closed.')).toBeVisible()
  await expect(page.locator('.v-menu .v-select'), 'as it is still recorded').toContainText('Cash')
  accept()
  await choose('Bank transfer')
  await expect(sale).toContainText('Bank transfer')
  expect(cash()).toBeCloseTo(before.cash)

  await press('Change the date and time of the sale')
  await page.getByLabel('Time *').fill('00:01')
  await page.getByRole('button', { name: 'Update', exact: true }).click()
  await expect(sale).toContainText('00:01')

  await press('Invoices')
  const generate = page.locator('.v-menu').getByText('Generate invoice')
  await generate.click()
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await press('Invoices')
  await generate.click()
  await dialog(page).getByRole('button', { name: 'Confirm' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await press('Invoices')
  const saved = page.waitForEvent('download')
  await page.locator('.v-menu').getByText('Download').click()
  expect((await saved).suggestedFilename()).toContain('.pdf')
  await page.keyboard.press('Escape')

  await press('Delete (risky)')
  await expect(dialog(page).getByLabel('Return items to stock')).toBeChecked()
  await dialog(page).getByRole('button', { name: 'Confirm removal' }).click()
  await expect(dialog(page)).toHaveCount(0)
  expect({ cash: cash(), shakers: shakers() }).toEqual(before)

  // A hidden sale leaves the list, and can be shown again.
  const hidden = gym!.orders.find(({ no_sale_evidence }) => !no_sale_evidence)!
  await rows(page).first().getByRole('button', { name: 'Record of sales - Hide' }).click()
  await expect.poll(() => hidden.no_sale_evidence).toBe(1)
  await page.locator('.v-select').filter({ hasText: 'Sales without records' }).locator('.v-field').click()
  await page.getByRole('option', { name: 'Only without sales records' }).click()
  await expect(rows(page).first().getByRole('button', { name: 'Invoices' })).toHaveCount(0)
  await rows(page).first().getByRole('button', { name: 'Record of sales - Show' }).click()
  await expect.poll(() => hidden.no_sale_evidence).toBe(0)
})

test('an owner corrects what was recorded about a membership', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/stats/sales?navigation=tickets-list')
  const cash = service.gyms[0]!.cashMovements.length
  const sale = rows(page).first()
  await sale.getByRole('button', { name: 'Edit (risky)' }).click()
  await dialog(page).getByRole('textbox', { name: 'Title' }).fill('Trial month')
  await dialog(page).getByRole('textbox', { name: 'Price' }).fill('50')
  await dialog(page).getByRole('textbox', { name: 'Discount' }).fill('10')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(sale).toContainText('Trial month')
  await expect(sale).toContainText('1x 50.00 € (10%)')
  await expect(sale).toContainText('45.00')
  expect(service.gyms[0]!.cashMovements).toHaveLength(cash)
})

test('an owner prints what was sold and at which VAT rates, and takes the files for the accountant', async ({
  page,
  service,
}) => {
  // Nothing prints here: the frame would be gone at once.
  await page.addInitScript(() => {
    const { get } = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, 'contentWindow')!
    Object.defineProperty(HTMLIFrameElement.prototype, 'contentWindow', {
      get() {
        return Object.assign(get!.call(this), { print() {} })
      },
    })
  })
  const paper = page.frameLocator('iframe')
  const choose = async (name: string) => {
    await page.getByRole('button', { name: 'Export filtered sales' }).click()
    await page.locator('.v-menu').getByText(name, { exact: true }).click()
  }
  await signIn(page)
  await page.goto('/gym/stats/sales')
  await expect(page.locator('.sales-total span')).toHaveText(/\d/)
  const total = parseFloat((await page.locator('.sales-total span').textContent())!).toFixed(2)
  await choose('Sales report')
  await expect(paper.locator('tr').last()).toContainText(`Total------${total}`)
  await page.locator('iframe').evaluate((frame) => frame.remove())
  await choose('Total sales + VAT')
  await expect(paper.locator('tr').last()).toContainText(total)

  const save = async (name: string) => {
    const saved = page.waitForEvent('download')
    await choose(name)
    return (await saved).suggestedFilename()
  }
  await page.getByRole('tab', { name: 'Products' }).click()
  await expect(page.locator('.figure-card').first()).toContainText(total)
  expect(await save('Export all items in one sheet')).toBe('product sales in one list.csv')
  await page.getByRole('tab', { name: 'Memberships' }).click()
  expect(await save('Total sales + VAT')).toBe('memberships vat.csv')

  // The service sends the sums only with the first page.
  await page.goto('/gym/stats/sales?navigation=products-list&page=3')
  await expect(page.getByText(/^41 - 60 of/)).toBeVisible()
  await expect(page.locator('.figure-card').first()).toContainText(total)
  expect(service.gyms[0]!.orders.length).toBeGreaterThan(60)
})

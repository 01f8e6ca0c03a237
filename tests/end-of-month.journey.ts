import { readFile } from 'node:fs/promises'
import type { Download, Locator, Page } from '@playwright/test'
import { expect, signIn, test } from './journey'
import { chooseLastMonth, showHoursOfLastMonth } from './months'

const AMOUNT = /\d+\.\d\d/
const amountIn = async (place: Locator) => {
  await expect(place).toHaveText(AMOUNT)
  return Number((await place.textContent())!.match(AMOUNT))
}
const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0)

/** A file for the accountant, with a column by its name. */
async function columnOf(download: Download, name: string) {
  const text = await readFile(await download.path(), 'utf8')
  const [names, ...rows] = text
    .replace('\uFEFF', '')
    .trim()
    .split('\r\n')
    .map((line) => line.split(';').map((cell) => cell.slice(1, -1)))
  return rows.map((row) => row[names!.indexOf(name)]!)
}

async function exportSales(page: Page, name: string) {
  const saved = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Export filtered sales' }).click()
  await page.locator('.v-menu').getByText(name, { exact: true }).click()
  return saved
}

test('after a month, its charts, sales and files agree, absent members get a message, and hours are corrected', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/stats/charts?navigation=tickets')
  await chooseLastMonth(page.locator('.v-select').first())
  await expect(page).toHaveURL(/from=/)
  const charted = page.locator('.figure-row').filter({ hasText: 'Memberships sold in total' })
  const memberships = await amountIn(charted.locator('.figure-row-line > strong'))

  await page.getByRole('link', { name: 'Membership sales in detail and export' }).click()
  await expect(page.getByRole('tab', { name: 'Memberships' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.locator('.sales-total span')).toHaveText(`${memberships.toFixed(2)} €`)
  const taxed = await columnOf(await exportSales(page, 'Total sales + VAT'), 'price')
  expect(sumOf(taxed.map(Number))).toBeCloseTo(memberships)

  await page.getByRole('tab', { name: 'Products' }).click()
  const products = await amountIn(
    page
      .locator('.figure-card')
      .first()
      .getByText(/^\d+\.\d\d\s€$/),
  )
  const sold = await columnOf(await exportSales(page, 'Export all items in one sheet'), 'total')
  expect(sumOf(sold.map(Number))).toBeCloseTo(products)

  // Back at the charts it is still the same month.
  await page.goBack()
  await page.getByRole('tab', { name: 'Employees' }).click()
  const staff = page.locator('.records-table tbody:not(.records-waiting) tr')
  await expect(staff.first()).toContainText(AMOUNT)
  const amounts = (await staff.allTextContents()).map((text) => text.match(/\d+\.\d\d/g)!.map(Number))
  expect(sumOf(amounts.map(([ofMemberships]) => ofMemberships!))).toBeCloseTo(memberships)
  expect(sumOf(amounts.map(([, ofProducts]) => ofProducts!))).toBeCloseTo(products)

  // The owner looks at one of the absent members first. On the way back the list is still there to write to all.
  await page.getByRole('tab', { name: 'Advanced filtering' }).click()
  await chooseLastMonth(page.locator('.visit-period .v-select').last())
  await page.locator('.visit-sentence > .v-select').click()
  await page.getByRole('option', { name: 'were less than' }).click()
  await page.locator('.visit-times input').fill('3')
  const write = page.getByRole('button', { name: 'Send bulk message' })
  const asked = () => service.requests.findLast(({ path }) => path.endsWith('/attendance/advanced'))?.body
  await expect.poll(asked).toMatchObject({ period_has: 0, period_value: 3 })
  await expect(write).toBeEnabled()
  const found = (await page.getByText(/^Filtering results \(/).textContent())!

  await page.locator('.records-table tbody a').first().click()
  await expect(page).toHaveURL(/clients\/\d+/)
  await page.goBack()
  await expect(page.getByText(found)).toBeVisible()
  await write.click()
  const recipients = page.getByRole('dialog').locator('.v-field', { hasText: /\+\d+|@/ })
  await expect(recipients).toContainText(found.match(/\d+/)![0])

  // An hour that is added to a shift counts on the screen and in the file for the wages.
  await page.goto('/gym/employees?navigation=employees')
  await showHoursOfLastMonth(page)

  const employee = page.locator('.records-table tbody tr').filter({ hasText: 'Denisa Kollárová' })
  const hours = async () => Number((await employee.textContent())!.match(/(\d+) h/)![1])
  await expect(employee).toContainText(/\d h/)
  const before = await hours()
  await employee.getByRole('button', { name: 'Show attendance' }).click()
  const shift = page
    .locator('.attendance-menu li')
    .filter({ hasText: /- \d\d:/ }) // at midnight somebody is still at work
    .first()
  const end = (await shift.textContent())!.match(/- (\d\d):(\d\d)/)!
  const later = `${Number(end[1]) + 1}:${end[2]}`
  await shift.getByRole('button', { name: 'Update' }).click()
  await page.getByRole('dialog').getByLabel('Time to').fill(later)
  await page.keyboard.press('Enter')
  await expect(shift).toContainText(`- ${later}`)
  await expect.poll(hours).toBe(before + 1)

  await page.keyboard.press('Escape')
  const saved = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Download attendance in the selected period' }).click()
  expect((await columnOf(await saved, 'out_at')).join()).toContain(` ${later}`)
})

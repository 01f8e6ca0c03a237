import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'
import { showHoursOfLastMonth } from './months'

const row = (page: Page, name: string) => page.locator('.records-table tr', { hasText: name })
const dialog = (page: Page) => page.getByRole('dialog').filter({ has: page.getByRole('button', { name: 'Save' }) })

test('a manager gets a right, and loses its page as soon as it is taken away', async ({ page, browser, service }) => {
  const manager = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  await signIn(page)
  await page.getByRole('link', { name: 'Employees', exact: true }).click()
  async function toggle() {
    await row(page, 'Martin Hudák').getByRole('button', { name: 'Update' }).click()
    await dialog(page).getByLabel('Can manage other employees').click()
    await dialog(page).getByRole('button', { name: 'Save' }).click()
    await expect(dialog(page)).toHaveCount(0)
  }
  await toggle()
  await signIn(manager, 'manager')
  const link = manager.getByRole('link', { name: 'Employees', exact: true })
  await link.click()
  await expect(row(manager, 'Denisa Kollárová').getByRole('button')).toHaveText(['Show attendance', ''])
  await expect(manager.getByRole('button', { name: 'Create an employee' })).toHaveCount(0)

  await toggle()
  await row(manager, 'Denisa Kollárová')
    .getByRole('button', { name: /^Manual check/ })
    .click()
  await manager.getByRole('button', { name: 'Register manual check-in/out' }).click()
  await expect(manager).toHaveURL('/')
  await expect(link).toHaveCount(0)
  await manager.goto('/gym/employees')
  await expect(manager).toHaveURL('/')
})

test('a right that another owner takes away meanwhile does not come back with a new one', async ({ page, service }) => {
  const account = service.people.find(({ name }) => name === 'Martin Hudák')!.accounts[0]!
  await signIn(page)
  await page.goto('/gym/employees')
  await row(page, 'Martin Hudák').getByRole('button', { name: 'Update' }).click()
  await dialog(page).getByLabel('Can manage other employees').click()
  await page.waitForLoadState('networkidle') // the dialog shows what the service has now
  const [taken, ...left] = account.permissions
  account.permissions = left
  const recover = service.fail('settings/staff-accounts', 503)
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(page.locator('.v-snackbar__content')).toContainText('problem connecting to our servers')
  recover()
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(dialog(page)).toHaveCount(0)
  expect(account.permissions).toEqual(expect.arrayContaining([...left, 'can_manipulate_employees']))
  expect(account.permissions).not.toContain(taken)
})

test('an owner corrects night shifts for the wages, one after the other', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/employees?navigation=employees')
  await showHoursOfLastMonth(page)
  const night = row(page, 'Samuel Greguš')
  await night.getByRole('button', { name: 'Show attendance' }).click()
  const shift = page.locator('.attendance-menu li').filter({ hasText: /22:\d\d - 06:\d\d/ })
  const changed = () => service.requests.findLast(({ method }) => method === 'PUT')!.body as Record<string, string>
  const spans = ({ in_at, out_at }: Record<string, string>) => (Date.parse(out_at!) - Date.parse(in_at!)) / 3_600_000
  const save = async () => {
    await dialog(page).getByRole('button', { name: 'Save' }).click()
    await expect(dialog(page)).toHaveCount(0)
  }

  await shift.first().getByRole('button', { name: 'Update' }).click()
  await dialog(page).getByLabel('Note').fill('Covered for Patrik')
  await save()
  await expect(shift.first()).toContainText('Covered for Patrik')
  expect(Math.abs(spans(changed()) - 8), 'until the next morning').toBeLessThan(1)

  await shift.nth(1).getByRole('button', { name: 'Update' }).click()
  await dialog(page).getByLabel('Time to').fill('7:30')
  await save()
  await expect(page.locator('.attendance-menu li').nth(1)).toContainText('- 07:30')
  expect(spans(changed())).toBeGreaterThan(8.5)

  await shift.first().getByRole('button', { name: 'Update' }).click()
  await dialog(page).getByLabel('Date from').fill('31.12.2030')
  await page.keyboard.press('Tab')
  await expect(dialog(page)).toContainText('Allowed range: 31.12.2030')
  await expect(dialog(page).getByRole('button', { name: 'Save' })).toBeDisabled()
})

test('working hours are never shown under another month', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/employees?navigation=employees')
  await showHoursOfLastMonth(page)
  await expect(row(page, 'Denisa Kollárová')).toContainText(/\d h/)
  const recover = service.fail('manager/employees/', 500)
  await page.getByLabel('Month').click()
  await page.getByRole('button', { name: 'Previous', exact: true }).click()
  await page.locator('.v-date-picker-months').getByText('Mar').click()
  await expect(page.getByText('An error occurred')).toBeVisible()
  await expect(row(page, 'Denisa Kollárová')).toHaveCount(0)
  recover()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect(row(page, 'Denisa Kollárová')).toBeVisible()
  await expect(row(page, 'Denisa Kollárová')).not.toContainText(/\d h/)

  const month = page.getByLabel('Month')
  const lastYear = await month.inputValue()
  await month.click()
  await page.getByRole('button', { name: 'Next', exact: true }).click()
  await page.locator('.v-date-picker-months').getByText('Mar').click()
  await expect(month).toHaveValue(lastYear.replace(/\d{4}/, (year) => String(Number(year) + 1)))
})

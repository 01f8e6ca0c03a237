import type { Locator, Page } from '@playwright/test'

/** Has the calendar show the month of a day ("YYYY-MM-DD") that is still to come: in today's, everything may be over. */
export async function showMonth(page: Page, to: string, from?: string) {
  from ??= await page.evaluate(() => new Date().toLocaleDateString('sv')) // where the page is, it may be tomorrow
  const months = (date: string) => Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7))
  for (let month = months(from); month < months(to); month++)
    await page.getByRole('button', { name: 'Next', exact: true }).click()
}

/** On the first days of a month hardly anybody has worked yet. */
export async function showHoursOfLastMonth(page: Page) {
  const last = await page.evaluate(() => new Date(new Date().setDate(0)).getMonth())
  await page.getByLabel('Month').click()
  if (last === 11) await page.getByRole('button', { name: 'Previous', exact: true }).click()
  await page.locator('.v-date-picker-months button').nth(last).click()
}

/** Nothing more happens in it while somebody looks it through. */
export async function chooseLastMonth(field: Locator) {
  await field.click()
  await field.page().getByRole('option', { name: 'Last month' }).click()
}

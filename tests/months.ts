import type { Locator, Page } from '@playwright/test'

/** Moves the calendar on to the month of a later day ("YYYY-MM-DD"): at the end of a month all its classes may be over. */
export async function showMonth(page: Page, to: string, from?: string) {
  from ??= await page.evaluate(() => new Date().toLocaleDateString('sv')) // its time zone may have another day
  const months = (date: string) => Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7))
  for (let month = months(from); month < months(to); month++)
    await page.getByRole('button', { name: 'Next', exact: true }).click()
}

/** Shows the working hours of last month: in the first days of a month there are hardly any. */
export async function showHoursOfLastMonth(page: Page) {
  const last = await page.evaluate(() => new Date(new Date().setDate(0)).getMonth())
  await page.getByLabel('Month').click()
  if (last === 11) await page.getByRole('button', { name: 'Previous', exact: true }).click()
  await page.locator('.v-date-picker-months button').nth(last).click()
}

/** Chooses last month as the period, since its figures no longer change during a test. */
export async function chooseLastMonth(field: Locator) {
  await field.click()
  await field.page().getByRole('option', { name: 'Last month' }).click()
}

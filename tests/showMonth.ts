import type { Page } from '@playwright/test'

/** Has the calendar show the month of a day ("YYYY-MM-DD") that is still to come: in today's, everything may be over. */
export async function showMonth(page: Page, to: string, from?: string) {
  from ??= await page.evaluate(() => new Date().toLocaleDateString('sv')) // where the page is, it may be tomorrow
  const months = (date: string) => Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7))
  for (let month = months(from); month < months(to); month++)
    await page.getByRole('button', { name: 'Next', exact: true }).click()
}

import { expect, type Locator, type Page } from '@playwright/test'
import dayjs from 'dayjs'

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

/** Opens the calendar of appointments on the next working day, since it has none at weekends. */
export async function openAppointments(page: Page) {
  await page.goto('/gym/events?event_calendar=event_calendar-3')
  let workday = dayjs().add(1, 'day')
  while (workday.day() % 6 === 0) workday = workday.add(1, 'day')
  for (let count = workday.diff(dayjs(), 'day', true); count > 0; count--)
    await page.getByRole('button', { name: 'Next', exact: true }).click()
  await expect(page.getByText(workday.format('DD.MM.YYYY'))).toBeVisible()
}

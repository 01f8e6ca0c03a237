import { expect, type Locator, type Page } from '@playwright/test'
import dayjs from 'dayjs'
import { events } from '../service/demo/timetable'
import type { Service } from '../service/server'
import { day } from '../service/time'

/** Moves the calendar on to the month of a later day ("YYYY-MM-DD"): at the end of a month all its classes may be over. */
export async function showMonth(page: Page, to: string, from?: string) {
  from ??= await page.evaluate(() => new Date().toLocaleDateString('sv')) // its time zone may have another day
  const months = (date: string) => Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7))
  for (let month = months(from); month < months(to); month++)
    await page.getByRole('button', { name: 'Next', exact: true }).click()
}

/** A day of the month that the calendar shows. */
export const dayIn = (page: Page, date: string) =>
  page
    .locator('.month-day')
    .filter({ has: page.getByRole('button', { name: `Create event ${dayjs(date).format('DD.MM.YYYY')}` }) })

/**
 * Opens a class of the timetable in the calendar, on its next day after today: each class has its weekdays, and may have no
 * more of them this month.
 */
export async function openClass(page: Page, { gyms }: Service, name: string) {
  const { date } = events(gyms[0]!).find((event) => event.name === name && event.date! > day())!
  await showMonth(page, date!)
  await dayIn(page, date!).locator('.event-tile', { hasText: name }).click()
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

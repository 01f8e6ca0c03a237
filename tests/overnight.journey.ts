import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

const inDays = (count: number) => {
  const day = new Date(Date.now() + count * 86_400_000)
  return [day.getDate(), day.getMonth() + 1, day.getFullYear()].map((part) => String(part).padStart(2, '0')).join('.')
}
const steps = (page: Page) => page.locator('.day-steps-title')
const field = (label: string) => (page: Page) => page.getByRole('textbox', { name: label })

for (const [path, dayOf] of [
  ['/gym/events', steps],
  ['/gym/warehouse/cash-register', field('Select a day')],
  ['/gym/reservations', steps],
  ['/gym/locker-groups/history', field('Date from')],
  ['/?navigation=beeps-history', field('Get history from')],
] as const)
  test(`whoever stands on today stands on it next morning, too: ${path}`, async ({ page }) => {
    await page.clock.install()
    await page.addInitScript(() => localStorage.setItem('auth.events-defaultCalendarType', 'day'))
    await signIn(page)
    await page.goto(path)
    const shows = (day: string) =>
      expect
        .poll(async () => dayOf(page).evaluate((e) => (e as HTMLInputElement).value || e.textContent))
        .toContain(day)
    await shows(inDays(0))
    await page.clock.fastForward('24:00:00')
    await shows(inDays(1))
  })

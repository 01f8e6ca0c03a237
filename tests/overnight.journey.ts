import type { Page } from '@playwright/test'
import { checkInAndTell } from '../service/desk'
import { isValid, isInGym } from '../service/visits'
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
  test(`a page that shows today shows the new day next morning: ${path}`, async ({ page }) => {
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

test('corrected visitor counts stay over midnight, though the page would show the next day', async ({ page }) => {
  await page.clock.install()
  await signIn(page)
  await page.goto('/gym/stats/non-clients-attendance')
  await page.locator('.filter-fields .v-field').first().click()
  await page.getByRole('option', { name: 'Yesterday', exact: true }).click()
  const newest = page.locator('.records-table tbody tr').first()
  await expect(newest).toContainText('23:00 - 00:00')
  await newest.getByRole('button', { name: 'men: +1' }).first().click()
  const corrected = (await newest.textContent())!
  await page.clock.fastForward('24:00:00')
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(newest).toHaveText(corrected)
})

test('a desk whose session ended in the night says in the morning why it asks for the password', async ({
  page,
  service,
}) => {
  const reason = page.getByText('You have been signed out')
  await page.clock.install()
  await signIn(page)
  await expect(page.locator('.beeps > :first-child')).toBeVisible()
  service.sessions.expire()
  await page.clock.fastForward('10:00:00')
  await expect(page).toHaveURL('/login')
  await page.clock.fastForward('01:00:00')
  await expect(reason).toBeVisible()
  await page.reload()
  await expect(reason).toBeVisible()

  // By the form, which first ends a session whose sign-out got lost in the leap of the clock.
  await page.locator('input[type=password]').fill('demo-kavoro')
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await expect(page.locator('.beeps > :first-child')).toBeVisible()
  await page.goto('/logout')
  await expect(page).toHaveURL('/login')
  await expect(reason).toBeHidden()
})

test('a desk that wakes up in the morning shows missed and new check-ins, and sends few requests for that', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const [early, next] = gym.clients.filter((one) => !isInGym(one) && one.tickets.filter(isValid).length === 1)
  const newest = page.locator('.beeps > :first-child')
  const isListening = () => service.sockets.isListening(1)
  await page.clock.install()
  await signIn(page)
  await expect(newest).toBeVisible()
  await expect.poll(isListening).toBe(true)

  service.sockets.drop()
  service.sessions.renewCsrf()
  checkInAndTell(service, gym, early!)
  const asked = service.requests.length
  await page.clock.fastForward('10:00:00')
  await expect(newest).toContainText(early!.user.name)
  await expect.poll(isListening).toBe(true)
  checkInAndTell(service, gym, next!)
  await expect(newest).toContainText(next!.user.name)
  expect(service.requests.length - asked).toBeLessThan(40)
})

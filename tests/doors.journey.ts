import { doorLocks } from '../service/demo/door-locks'
import { expect, signIn, test } from './journey'

test('reception opens a door from the navigation, and learns which ones stay shut', async ({ page, service }) => {
  const presses = () => service.requests.filter(({ path }) => path.endsWith('/unlock')).length
  const notice = page.locator('.v-snackbar')
  await signIn(page, 'trainer')
  await page.getByRole('button', { name: 'Door locks' }).click()
  const menu = page.locator('.doors-menu')

  await menu.getByRole('button', { name: 'Unlock: Main entrance' }).dblclick()
  await expect(menu.getByRole('button', { name: 'Unlocked: Main entrance' })).toBeVisible()
  await expect(notice).toContainText('Main entrance is open')
  expect(presses()).toBe(1)

  await menu.getByRole('button', { name: 'Unlock: Squash court' }).click()
  await expect(notice).toContainText('Squash court: The lock is not connected to WiFi')
  await menu.getByRole('button', { name: 'Unlock: Changing room for women' }).click()
  await expect(notice).toContainText('Changing room for women: The lock is not allowed to be unlocked remotely')
  await expect(menu.getByRole('button', { name: 'Unlocked' })).toHaveCount(0)
})

test('the hours in which a door stays open are added, changed and removed', async ({ page, service }) => {
  const squash = doorLocks(service.gyms[0]!)[1]!
  await signIn(page)
  await page.getByRole('button', { name: 'Door locks' }).click()
  await page.locator('.doors-menu').getByRole('link', { name: 'Settings' }).click()

  const row = page.getByRole('row', { name: 'Squash court' })
  await row.getByRole('button', { name: 'Settings' }).click()
  const times = page.locator('.v-menu', { hasText: 'Passage mode' })
  const dialog = page.getByRole('dialog').filter({ hasText: 'Squash court' })
  await times.getByRole('button', { name: 'Add' }).click()
  for (const day of ['Sunday', 'Saturday']) await dialog.getByText(day).click()
  await dialog.getByLabel('Time from').fill('9')
  await dialog.getByLabel('Time to').fill('17:30')
  await page.keyboard.press('Enter')
  await expect(times).toContainText('09:00 - 17:30')
  await expect(times).toContainText('Sunday, Saturday')
  expect(squash.passage_modes).toMatchObject([{ minutes_from: 540, minutes_to: 1050, weekdays: [0, 6] }])

  await times.getByRole('button', { name: 'Update' }).click()
  await dialog.getByLabel('Time to').fill('20')
  squash.passage_modes[0]!.weekdays = [6] // another owner keeps it shut on Sundays
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(times).toContainText('09:00 - 20:00')
  expect(squash.passage_modes).toMatchObject([{ minutes_from: 540, minutes_to: 1200, weekdays: [6] }])

  await times.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(times).not.toContainText('09:00')
  expect(squash.passage_modes).toEqual([])
})

test('managers see the doors without asking for what only owners may read', async ({ page }) => {
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  await signIn(page, 'manager')
  await page.goto('/gym/administration/integrations?navigation=door-access-locks')
  await expect(page.getByText('TTLock user')).toBeVisible()
  expect(asked).toContain('/api/v2/owner/door-access-locks')
  expect(asked).not.toContain('/api/v2/owner/settings')
})

import { checkInAndTell } from '../service/desk'
import { isValid, isInGym, isWaiting } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test('a member comes by card and leaves by hand, and the desk sees both live', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.filter(isValid).length === 1)!
  const { name } = client.user
  const newest = page.locator('.beeps > :first-child')

  await signIn(page, 'manager')
  await expect(newest).toBeVisible()
  await listens(service, 'manager')
  await expect(newest).not.toContainText(name)

  await request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  await expect(newest).toContainText(name)
  await expect(newest).toContainText(`Membership active (${client.beeps[0]!.ticket_name})`)

  await newest.getByRole('link', { name }).click()
  await page.locator('.page-header').getByRole('button', { name: 'Manual check - Check-out' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText(name)
  await expect(dialog.getByRole('button', { name: 'Register manual check-in/out' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(dialog.locator('.beeps')).toContainText('Check-out')
  await page.keyboard.press('Enter')
  await expect(dialog).toHaveCount(0)
  expect(isInGym(client)).toBe(false)

  await page.getByRole('link', { name: 'Dashboard' }).click()
  await expect(newest).toContainText(name)
  await expect(newest).toContainText('Check-out')
})

test('a check-in that waits for a choice of membership goes on with the chosen one', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.filter(isValid).length > 1)!
  const [first, second] = client.tickets
  const unfinished = page.getByRole('listitem').filter({ hasText: client.user.name }).first()
  const newest = page.locator('.beeps > :first-child')

  await signIn(page, 'manager')
  await expect(newest).toBeVisible()
  await listens(service, 'manager')
  expect(isWaiting(checkInAndTell(service, gym, client))).toBe(true)

  await unfinished.getByRole('button', { name: 'Choose a membership' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('radio', { name: first!.name })).toBeChecked()
  await dialog.getByRole('radio', { name: second!.name }).check()
  await dialog.getByRole('button', { name: 'Save' }).click()

  await expect(dialog).toHaveCount(0)
  await expect(newest).toContainText(`Membership active (${second!.name})`)
  await expect(unfinished.getByRole('button', { name: 'Choose a membership' })).toHaveCount(0)
})

test('a low window shows the desk from its top while the scanner waits further down', async ({ page }) => {
  await page.setViewportSize({ width: 1100, height: 500 })
  await signIn(page, 'owner')
  await expect(page.locator('.scanner-target')).toBeFocused()
  await expect(page.locator('.beeps > :first-child')).toBeAttached()
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

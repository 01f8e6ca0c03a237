import { beepRequests } from '../service/demo/visits'
import { isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'

test('in a rush, whoever has just come in and whether they may stays in sight', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const requests = beepRequests(gym)
  const [request] = requests
  for (const client of gym.clients.slice(-3)) requests.push({ ...request!, id: 900 + client.id, requestable: client })
  for (const client of gym.clients.filter(isInGym).slice(0, 10)) client.beeps[0]!.status = 'ticketselect'

  await signIn(page, 'owner') // whom most notices ask to settle something
  await expect(page.getByRole('button', { name: 'Complete your gym settings' })).toBeVisible()
  for (const size of [
    { width: 1440, height: 900 },
    { width: 1280, height: 800 },
    { width: 390, height: 844 },
  ]) {
    await page.setViewportSize(size)
    await expect(page.locator('.beep-request')).toHaveCount(5)
    await expect(page.getByRole('button', { name: /^All \(1\d\)$/ })).toBeVisible()
    await expect(page.locator('.beeps .beep-verdict').first()).toBeInViewport({ ratio: 1 })
  }
})

test('what the desk can settle once opens from its head, and goes when it is done', async ({ page }) => {
  await signIn(page, 'owner')
  await page.getByRole('button', { name: 'Complete your gym settings' }).click()
  await page.getByRole('button', { name: 'Set location' }).click()
  await expect(page.getByRole('dialog')).toContainText('Edit location')
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.keyboard.press('Escape')

  const app = page.getByRole('button', { name: 'The app for managing your gym is here' })
  await app.click()
  await page.getByRole('button', { name: 'I have installed the app, hide' }).click()
  await expect(app).toHaveCount(0)
})

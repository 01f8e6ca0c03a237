import { beepRequests } from '../service/demo/visits'
import { isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'

test('in a rush, whoever has just come in and whether they may stays in sight', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const requests = beepRequests(gym)
  const [request] = requests
  for (const client of gym.clients.slice(-3)) requests.push({ ...request!, id: 900 + client.id, requestable: client })
  for (const client of gym.clients.filter(isInGym).slice(0, 10)) client.beeps[0]!.status = 'ticketselect'

  await signIn(page, 'manager')
  for (const size of [
    { width: 1440, height: 900 },
    { width: 390, height: 844 },
  ]) {
    await page.setViewportSize(size)
    await expect(page.locator('.beep-request')).toHaveCount(5)
    await expect(page.getByRole('button', { name: /^All \(1\d\)$/ })).toBeVisible()
    await expect(page.locator('.beeps .beep-verdict').first()).toBeInViewport({ ratio: 1 })
  }
})

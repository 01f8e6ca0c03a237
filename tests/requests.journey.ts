import { beepRequests } from '../service/demo/visits'
import { isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test('reception lets somebody in who asks with the phone, and refuses another one', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const [first, second] = beepRequests(gym).map(({ requestable }) => requestable)
  const inside = (id: number) => isInGym(gym.clients.find((client) => client.id === id)!)
  const requestOf = ({ user }: typeof first & object) => page.getByRole('listitem').filter({ hasText: user.name })
  const count = page.getByRole('button', { name: /^Present clients/ })

  await signIn(page, 'manager')
  await listens(service, 'manager')
  const before = Number((await count.getAttribute('aria-label'))!.split(': ')[1])

  await requestOf(first!).getByRole('button', { name: 'Confirm the request' }).click()
  await expect(requestOf(first!).getByRole('button', { name: 'Confirm the request' })).toHaveCount(0)
  await expect(count).toHaveAccessibleName(`Present clients: ${before + 1}`)
  await requestOf(second!).getByRole('button', { name: 'Reject the request' }).click()
  await expect(page.getByRole('heading', { name: 'Check-in requests' })).toHaveCount(0)
  expect([inside(first!.id), inside(second!.id)]).toEqual([true, false])

  await count.click()
  await expect(page.getByRole('link', { name: `${first!.user.name} Check-in a few seconds ago` })).toBeVisible()
})

test('pressing several times lets in only the first person, not the next one who moves under the pointer', async ({
  page,
  service,
}) => {
  const [first, second] = beepRequests(service.gyms[0]!).map(({ requestable }) => requestable)
  await signIn(page, 'manager')
  await page.locator('.beep-request button').first().waitFor()
  const meetsTheNext = await page.evaluate(async () => {
    const { x, y } = document.querySelector('.beep-request button')!.getBoundingClientRect()
    const count = () => document.querySelectorAll('.beep-request').length
    const press = () => {
      const button = document.elementFromPoint(x + 20, y + 10)?.closest('button')
      button?.click()
      return Boolean(button)
    }
    const before = count()
    while (count() === before) {
      press()
      await new Promise((resolve) => setTimeout(resolve, 20))
    }
    return press() // right after the next request has moved under the pointer
  })
  expect(meetsTheNext).toBe(false)
  await expect(page.locator('.beep').first()).toContainText(first!.user.name)
  await expect(page.locator('.beep-request')).toHaveCount(1)
  await expect(page.locator('.beep-request')).toContainText(second!.user.name)
})

for (const timezoneId of ['America/New_York', 'Asia/Kolkata'])
  test(`how long somebody has waited is told in another time zone, too (${timezoneId})`, async ({
    browser,
    service,
  }) => {
    const page = await browser.newPage({ baseURL: service.url, timezoneId })
    await signIn(page, 'manager')
    await expect(page.locator('.beep-request').first()).toContainText(/Requested (a minute|2 minutes) ago/)
    await expect(page.locator('.beep-request').last()).toContainText(/Requested [34] minutes ago/)
    await page.close()
  })

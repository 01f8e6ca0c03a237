import { beepRequests } from '../service/demo/visits'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test('in a rush, the newest check-ins and their result stay in sight', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const requests = beepRequests(gym)
  const [request] = requests
  for (const client of gym.clients.slice(-3)) requests.push({ ...request!, id: 900 + client.id, requestable: client })
  for (const client of gym.clients.filter(isInGym).slice(0, 10)) client.beeps[0]!.status = 'ticketselect'

  await signIn(page, 'owner') // the owner gets the most notices, which take room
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

test('a check-in moves nothing on the page that somebody may be about to press', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  await signIn(page, 'manager')
  await listens(service, 'manager')
  const account = page.locator('.account-rows li').first()
  await account.evaluate((row) => scrollBy(0, row.getBoundingClientRect().y - 150)) // scrolls past the newest check-ins
  const watched = page.evaluate(async () => {
    const until = async (isReached: () => unknown) => {
      while (!isReached()) await new Promise(requestAnimationFrame)
    }
    const isHit = (element: Element) => {
      const { x, y } = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + 20, y + 20))
    }
    const newest = document.querySelector('.beep')!
    const account = document.querySelector('.account-rows li')!
    const { y } = account.getBoundingClientRect()
    await until(() => newest.previousElementSibling)
    const hitAtOnce = [isHit(account), isHit(newest)]
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame) // then the browser has scrolled
    const moves = account.getBoundingClientRect().y - y
    await until(() => document.querySelector('.open-accounts-moved')) // a second later
    return { moves, hitAtOnce, hitLater: [isHit(account), isHit(newest)] }
  })
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  expect(await watched).toEqual({ moves: 0, hitAtOnce: [true, false], hitLater: [false, true] })
})

test('the message of a check-in never covers the button that closes a dialog', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const [first, second] = gym.clients.filter((one) => !isInGym(one) && one.tickets.some(isValid))
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close' })
  await signIn(page, 'manager')
  await listens(service, 'manager')
  for (const [client, width] of [
    [first!, 1280],
    [second!, 390],
  ] as const) {
    await page.setViewportSize({ width, height: 800 })
    await page.locator('.beep').first().getByRole('button', { name: 'Edit items' }).click()
    await close.waitFor()
    await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
    const message = page.locator('.v-snackbar__content > div')
    await expect(message).toContainText(client.user.name)
    const { x, y } = (await message.boundingBox())!
    await page.mouse.move(x + 9, y + 9) // while somebody points at it, it stays
    await close.click({ timeout: 30_000 })
    await expect(close).toHaveCount(0)
  }
})

test('a task for the setup of the gym opens from the head of the dashboard, and is gone once it is done', async ({
  page,
}) => {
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

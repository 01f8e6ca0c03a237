import { isInGym, refusalOf } from '../service/visits'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

test.use({ serviceWorkers: 'allow' })

test.describe('without a script', () => {
  test.use({ serviceWorkers: 'block' }) // it would answer from its cache

  for (const [script, isNewBuild] of [
    ['clients', true],
    ['frame', true],
    ['clients', false],
  ] as const)
    test(`a page whose script is gone reloads once, and then says that it can't be shown (${script}${isNewBuild ? ', new build' : ''})`, async ({
      page,
    }) => {
      await signIn(page)
      if (isNewBuild) await page.route('/version.txt', (route) => route.fulfill({ body: 'newer' }))
      await page.route(new RegExp(`assets/${script}-.*\\.js`), (route) => route.fulfill({ status: 404 }))
      let loads = 0
      page.on('request', (request) => (loads += Number(request.isNavigationRequest())))
      await page.goto('/gym/clients')
      await expect(page.getByText('An error occurred, please try again later')).toBeVisible()
      await expect(page.getByText('Back to the main overview')).toBeVisible()
      expect(loads).toBe(2)
    })
})

test.describe('on a new device', () => {
  test.use({ serviceWorkers: 'block' })

  test('the client starts as soon as the web server has its first script', async ({ page, service }) => {
    await page.clock.install()
    const complete = service.fail('/assets/', 'page')
    const asked = page.waitForResponse('**/assets/*.js')
    await page.goto('/login')
    await asked
    complete()
    await expect(async () => {
      await page.clock.runFor(5_000)
      await expect(page.getByLabel('Email', { exact: true })).toBeVisible({ timeout: 1000 })
    }).toPass()
  })
})

test('an address that no page serves leads back', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/nothing')
  await expect(page.getByText('The website address you entered does not exist')).toBeVisible()
  await page.getByText('Back to the main overview').click()
  await expect(page).toHaveURL('/')
})

test('the client starts without a network', async ({ page, context }) => {
  await page.clock.install()
  await signIn(page)
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.reload() // through the service worker, which stores the files that it passes on
  await expect(page.locator('.side-navigation')).toBeVisible()
  await context.setOffline(true)
  // Some versions of the browser report the next page as online.
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { get: () => false }))
  await page.goto('/gym/clients')
  await expect(page.getByText('Your internet connection is unavailable').first()).toBeVisible()
  await page.clock.runFor(12_000)
  await expect(page).toHaveURL('/offline-backup')
})

test("the device keeps no page of the service, and the client's own only once", async ({ page, service }) => {
  await signIn(page)
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  const kept = () =>
    page.evaluate(async () => {
      const cache = await caches.open('pages')
      return (await cache.keys()).map(({ url }) => new URL(url).pathname).filter((path) => !path.includes('.'))
    })
  // Pages that an older version of the client has stored are deleted by the new one.
  await page.evaluate(async () => {
    await (await caches.open('pages')).put('/nova', new Response('Anna'))
    await (await navigator.serviceWorker.ready).unregister()
  })
  await page.reload()
  await expect.poll(kept).toEqual([])
  await page.waitForFunction(() => navigator.serviceWorker.controller)

  const recover = service.fail('/nova', 'page')
  await page.goto('/nova/resources/clients')
  await page.evaluate(() => fetch('/nova-api/clients'))
  expect(await kept()).toEqual([])
  recover()
  await page.goto('/gym/clients?search=Anna')
  await expect.poll(kept).toEqual(['/'])
  service.fail('/', 'silence')
  await page.goto('/gym/tickets')
  await expect(page).toHaveTitle(/KAVORO/)
})

test('a device recovers from a web server that answers with the page where a script is missing', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.evaluate(() => navigator.serviceWorker.ready)
  const complete = service.fail('/assets/', 'page')
  await page.goto('/gym/tickets')
  await expect(page.getByText('An error occurred, please try again later')).toBeVisible()
  complete()
  await page.reload()
  const title = page.getByRole('heading', { name: 'Memberships' })
  await expect(title).toBeVisible()

  await page.evaluate(async () => {
    const assets = await caches.open('assets')
    const shell = () => new Response('<!doctype html>', { headers: { 'Content-Type': 'text/html' } })
    for (const file of await assets.keys()) await assets.put(file, shell())
  })
  await page.reload()
  await expect(title).toBeVisible()
})

test('a first request that is never answered delays the desk only briefly', async ({ page, service }) => {
  const newest = page.locator('.beep').first()
  await signIn(page)
  await expect(newest).toBeVisible()
  for (const question of ['/api/v2/user', '/api/v2/manager/dashboard']) {
    const answerAgain = service.fail(question, 'waiting')
    const asked = page.waitForRequest(`**${question}`)
    if (question.endsWith('user')) await page.reload({ waitUntil: 'commit' })
    await asked
    await page.evaluate(() => fetch('/version.txt')) // once this is answered, the service has received the call above
    answerAgain()
  }
  await expect(newest).toBeVisible()
})

test('a card scanned while nothing is pushed yet shows at the desk', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && !refusalOf(gym, one))!
  service.fail('broadcasting', 'waiting')
  await signIn(page)
  await expect(page.getByText('Scan the barcode on the client card')).toBeVisible()
  await scan(page, client.uuid)
  await expect(page.locator('.beep').first()).toContainText(client.user.name)
})

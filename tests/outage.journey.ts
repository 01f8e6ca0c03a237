import type { Page } from '@playwright/test'
import { notificationsOf } from '../service/demo/notifications'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test.use({ serviceWorkers: 'allow' })

const notice = (page: Page) => page.getByRole('alert').filter({ hasText: /unavailable|problem connecting/ })
const note = (page: Page) => page.getByLabel('Text', { exact: true }).last()
const notes = '/gym/clients/1001?navigation=notes'
const message = (page: Page) => page.locator('.v-snackbar__content')
const text = 'Lost a silver ring'

/** The client finds out by itself that the service is back. */
const recovered = (page: Page) =>
  expect(async () => {
    await page.clock.runFor(10_000)
    await expect(notice(page)).toBeHidden({ timeout: 1000 })
  }).toPass()

/** Somebody has half written a note about a client. */
async function writeNote(page: Page) {
  await page.clock.install()
  await signIn(page, 'manager')
  await page.goto(notes)
  await note(page).fill(text)
}

test('a short drop of the network changes nothing but the notice', async ({ page, context }) => {
  await writeNote(page)
  await context.setOffline(true)
  await expect(notice(page)).toContainText('Your internet connection is unavailable')
  await page.clock.runFor(100)
  await context.setOffline(false)
  await expect(notice(page)).toBeHidden()
  await page.clock.runFor(60_000)
  await expect(page).toHaveURL(notes)
  await expect(note(page)).toHaveValue(text)
})

test('a long outage leads to the offline copy, and its end back to the half-written note', async ({
  page,
  context,
}) => {
  await writeNote(page)
  await context.setOffline(true)
  await expect(notice(page)).toBeVisible()
  await page.clock.runFor(12_000)
  await expect(page).toHaveURL('/offline-backup')
  await expect(note(page)).toBeHidden()

  await context.setOffline(false)
  await expect(page).toHaveURL(notes)
  await expect(notice(page)).toBeHidden()
  await expect(note(page)).toHaveValue(text)
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(message(page)).toContainText('created')
})

for (const answer of [503, 'silence', 'page'] as const)
  test(`every call fails (${answer}) until the service is back: no reload, nothing lost`, async ({ page, service }) => {
    await writeNote(page)
    const recover = service.fail('api/', answer)
    await page.getByRole('button', { name: 'Save', exact: true }).click()
    await expect(notice(page)).toContainText('We are currently having a problem connecting to our servers')
    await page.clock.runFor(11_000)
    await expect(page).toHaveURL('/offline-backup')

    recover()
    await recovered(page)
    await expect(page).toHaveURL(notes)
    await expect(note(page)).toHaveValue(text)
  })

test("a proxy's page in place of every answer signs nobody out, also over a reload", async ({ page, service }) => {
  await signIn(page, 'manager')
  await expect(page.getByRole('heading', { name: 'Latest check-ins' })).toBeVisible()
  const recover = service.fail('api/', 'page')
  await page.reload()
  await expect(notice(page)).toBeVisible()
  recover()
  await page.reload()
  await expect(notice(page)).toBeHidden()
  await expect(page.getByRole('heading', { name: 'Latest check-ins' })).toBeVisible()
})

/**
 * The browser counts the time limit of a request itself, whatever the test's clock says. Once the returned function is
 * called, the limits are twenty times as short.
 */
async function prepareHaste(page: Page) {
  await page.addInitScript(() => {
    const timeout = Object.getOwnPropertyDescriptor(XMLHttpRequest.prototype, 'timeout')!
    Object.defineProperty(XMLHttpRequest.prototype, 'timeout', {
      get: timeout.get,
      set(this: XMLHttpRequest, milliseconds: number) {
        timeout.set!.call(this, sessionStorage.getItem('isFast') ? milliseconds / 20 : milliseconds)
      },
    })
  })
  return () => page.evaluate(() => sessionStorage.setItem('isFast', 'yes'))
}

test('a message can be edited again when its preview gets no answer', async ({ page, service }) => {
  const hurry = await prepareHaste(page)
  await signIn(page)
  await page.goto('/gym/communication')
  await page.locator('.starting-points').getByText('All clients').click()
  const composer = page.getByRole('dialog')
  const field = composer.getByLabel('Subject')
  await field.fill('Closed on Monday')
  await composer.getByRole('textbox', { name: 'Message text' }).fill('We are repairing the roof.')
  service.fail('communication/preview', 'waiting')
  await hurry()
  await composer.getByRole('button', { name: 'Review before sending' }).click()
  await expect(field).not.toBeEditable()
  await expect(field).toBeEditable()
})

test('a service that keeps silent for good is an outage, too', async ({ page, service }) => {
  const hurry = await prepareHaste(page)
  await writeNote(page)
  const recover = service.fail('api/', 'waiting')
  await hurry()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(message(page)).toContainText('It may have gone through all the same')
  await expect(notice(page)).toBeVisible()
  await page.evaluate(() => sessionStorage.removeItem('isFast'))
  recover()
  await recovered(page)
  await expect(note(page)).toHaveValue(text)
})

test('the warning that a change may have gone through stays until somebody closes it', async ({ page, service }) => {
  await writeNote(page)
  const recover = service.fail('api/', 504)
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  const doubt = message(page).getByText('It may have gone through all the same')
  await expect(doubt).toBeVisible()
  await page.clock.runFor(5_000) // the records that should be checked fail to load
  recover()
  await recovered(page)
  await listens(service, 'manager')
  service.pushToGym(1, 'PipNotification', { user: { name: 'Anna' }, inout: 'in', show_small_notification: true })
  await expect(message(page)).toContainText('Anna Check-in')
  await page.clock.runFor(60_000)
  await expect(message(page)).not.toContainText('Anna Check-in')
  await page.getByRole('button', { name: 'Edit profile' }).click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.locator('.v-snackbar').getByText('Close').click()
  await expect(doubt).toBeHidden()
})

test('in maintenance the client stays open, and what is missing opens afterwards', async ({ page, service }) => {
  await page.clock.install()
  const missing = service.fail('/assets/parts', 503)
  await signIn(page, 'manager')
  await page.evaluate(() => navigator.serviceWorker.ready)
  const recover = service.fail('/', 503)
  missing()

  const add = page.getByRole('button', { name: 'Add new client' }).first()
  await add.click()
  await expect(message(page)).toContainText('problem connecting')
  await page.locator('.v-snackbar').getByText('Close').click()
  await page.locator('.rail-user button').click()
  await page.getByText('View profile').click()
  await expect(message(page)).toContainText('problem connecting')
  await expect(page).not.toHaveURL('/profile')
  await page.reload()
  await expect(page.locator('.side-navigation')).toBeVisible()

  recover()
  await recovered(page)
  await add.click()
  await expect(page.getByRole('dialog')).toContainText('Register the client')
})

test('when pushes are refused, a warning says so, and what was missed is loaded afterwards', async ({
  page,
  service,
}) => {
  await page.clock.install()
  await signIn(page, 'manager')
  await listens(service, 'manager')
  const bell = page.locator('.counted', { has: page.getByRole('button', { name: 'Notifications' }) })
  const shown = Number(await bell.getByRole('status').textContent())

  const permit = service.fail('broadcasting/auth', 403)
  service.sockets.drop()
  const warning = page.getByText('automatic communication')
  await expect(async () => {
    await page.clock.runFor(5_000)
    await expect(warning).toBeVisible({ timeout: 1000 })
  }).toPass()
  await page.clock.runFor(60_000) // it is tried again and again
  expect(await page.evaluate(() => (window as unknown as { Pusher: { instances: [] } }).Pusher.instances)).toHaveLength(
    1,
  )
  const inbox = notificationsOf({ gym: service.gyms[0]!, person: service.people[1]! })
  inbox.push({ ...inbox[0]!, id: 999 })

  permit()
  await page.clock.runFor(10_000)
  await expect(warning).toBeHidden()
  await expect(bell.getByRole('status')).toHaveText(String(shown + 1))
})

test('a connection that breaks without a sign is noticed soon, and missed check-ins are loaded afterwards', async ({
  page,
  request,
  service,
}) => {
  let isDead = false
  await page.routeWebSocket(/app/, (client) => {
    const server = client.connectToServer()
    client.onMessage((message) => isDead || server.send(message))
    server.onMessage((message) => isDead || client.send(message))
  })
  await page.clock.install()
  await signIn(page, 'manager')
  await listens(service, 'manager')
  const present = page.getByRole('button', { name: 'Present clients' })
  const count = async () => Number(await present.locator('.corner-count').textContent())
  await expect.poll(count).toBeGreaterThan(0)
  const before = await count()

  isDead = true
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  await request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  await page.clock.runFor(25_000)
  await expect(page.getByText('not loaded automatically')).toBeVisible()

  isDead = false
  await page.clock.runFor(20_000)
  await expect(page.getByText('not loaded automatically')).toBeHidden()
  await page.clock.runFor(5_000)
  await expect.poll(count).toBeGreaterThan(before)
})

for (const [when, event, data] of [
  ['after', 'pusher:connection_established', { socket_id: '1.1', activity_timeout: 120 }],
  ['before', 'pusher:error', { code: 4200, message: 'Server is closed' }],
] as const)
  test(`a push server that restarts is called again after pauses that grow, ${when} its greeting`, async ({ page }) => {
    const calls: number[] = []
    await page.routeWebSocket(/app/, (client) => {
      calls.push(Date.now())
      client.send(JSON.stringify({ event, data: JSON.stringify(data) }))
      void client.close({ code: 4200 })
    })
    await signIn(page, 'manager')
    await expect.poll(() => calls.length).toBeGreaterThan(2)
    const [first, second, third] = calls as [number, number, number]
    expect(second - first).toBeGreaterThan(900)
    expect(third - second).toBeGreaterThan(2_500)
  })

test('an expired CSRF token costs nobody what they typed', async ({ page, service }) => {
  await writeNote(page)
  service.sessions.renewCsrf()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(message(page)).toContainText('created')
})

import type { Locator } from '@playwright/test'
import { expect, listens, signIn, signInByForm, test } from './journey'
import { asPhone } from './phone'

const beep = {
  user: { id: 1001, name: 'Natália Vargová' },
  inout: 'in',
  status: 'active',
  show_small_notification: true,
}

test('pushes are shown in the client, and as notifications of the desktop', async ({ page, service }) => {
  await page.addInitScript(() => {
    const notices: string[] = []
    class Notice {
      static permission = 'granted'
      constructor(title: string, { body }: { body: string }) {
        notices.push(`${title}: ${body}`)
      }
    }
    Object.assign(window, { Notification: Notice, notices })
  })
  await signIn(page, 'manager')
  await listens(service, 'manager')
  const message = page.locator('.v-snackbar__content')
  const notice = () => page.evaluate(() => (window as unknown as { notices: string[] }).notices.at(-1))

  service.pushToGym(1, 'PipNotification', { ...beep, locker_group_name: 'Women', locker_number: 24 })
  await expect(message).toContainText('Natália Vargová Check-in: Women(24)')
  expect(await notice()).toBe('Natália Vargová: Natália Vargová Check-in: Women(24)')

  service.pushToGym(1, 'BeepRequestNotification', {
    action: 'add',
    beep_request: { id: 1, requestable: { id: 1002, user: { name: 'Peter Baláž' } } },
  })
  await expect(message).toContainText('New check-in request Peter Baláž')

  service.pushToGym(1, 'NoTicketsNotification', { client_name: 'Emily Carter' })
  await expect.poll(notice).toBe('Emily Carter: The client has no active membership')
})

for (const width of [1280, 390])
  test(`messages leave the buttons of a page free, ${width} pixels wide`, async ({ page, service }) => {
    await page.setViewportSize({ width, height: 800 })
    await signIn(page)
    await page.goto('/gym/warehouse/products')
    await page.getByRole('button', { name: 'Export products' }).waitFor()
    await listens(service)
    service.pushToGym(1, 'PipNotification', { ...beep, locker_group_name: 'Women', locker_number: 24 })
    const message = page.locator('.snack-message')
    const { x, y } = (await message.boundingBox())!
    await page.mouse.move(x + 9, y + 9) // while somebody points at it, it stays

    for (const control of await page.locator('.page-header').locator('button').all())
      await control.click({ trial: true, timeout: 3000 })
    await message.getByRole('button', { name: 'Close' }).click()
    await expect(message).toHaveCount(0)
  })

test('an outage is announced, leads to the offline copy, and ends by itself', async ({ page, service }) => {
  await page.clock.install()
  await signIn(page, 'manager')
  const clients = page.getByRole('navigation').getByRole('link', { name: 'Clients' })
  await clients.click()
  await expect(page).toHaveURL('/gym/clients')

  const recover = service.fail('api/', 503)
  await page.getByPlaceholder('Start typing the client name').fill('Anna')
  const notice = page.getByRole('alert').filter({ hasText: 'We are currently having a problem' })
  await expect(notice).toBeVisible()
  await page.clock.runFor(12_000)
  await expect(page).toHaveURL('/offline-backup')

  recover()
  await page.clock.fastForward(30_000)
  await expect(notice).toBeHidden()
  await clients.click()
  await expect(page).toHaveURL('/gym/clients')
})

test('the navigation shows what the account may open', async ({ page }) => {
  await signIn(page, 'trainer')
  const navigation = page.getByRole('navigation')
  await expect(navigation.getByText('Memberships')).toBeVisible()
  await expect(navigation.getByText('Employees')).toBeHidden()
  await expect(navigation.getByText('Settings')).toBeHidden()
})

test('no page offers a trainer a way to locked settings or back to the desk', async ({ page }) => {
  await signIn(page, 'trainer')
  for (const [address, expected] of [
    ['/gym/quick-access', ['/news', '/improvements', '/getting-started']],
    ['/getting-started', ['/gym/tickets', '/gym/events']],
    ['/news', ['/offline-backup']],
  ] as const) {
    await page.goto(address)
    const links = page.locator('main a[href^="/"]:not([href="/"], .app-footer *)')
    await expect(links.first()).toBeVisible()
    expect(await links.evaluateAll((all) => all.map((one) => one.getAttribute('href')))).toEqual(expected)
  }
})

test('the navigation is open where the page is, and Escape closes only what was opened from it', async ({ page }) => {
  await page.setViewportSize({ width: 820, height: 1100 })
  await signIn(page, 'owner')
  await page.goto('/gym/warehouse/suppliers')
  await page.locator('.bottom-bar').getByRole('button', { name: 'Menu' }).click()
  const navigation = page.locator('.side-navigation')
  await expect(navigation.getByRole('link', { name: 'Suppliers' })).toBeVisible()

  const calendars = navigation.getByRole('button', { name: 'Quick access to calendars' })
  await calendars.press('Enter')
  const choice = page.getByRole('link', { name: 'Group classes' })
  await expect(choice).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(choice).toBeHidden()
  await expect(calendars).toBeFocused()

  await navigation.getByRole('button', { name: 'Add new client' }).press('Enter')
  await expect(page.getByRole('dialog').getByText('Register the client').first()).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(navigation).toBeVisible()
})

test('in a narrow window the navigation covers the page, which can’t be used until it is closed', async ({ page }) => {
  await page.setViewportSize({ width: 820, height: 1100 })
  await signIn(page, 'owner')
  const menu = page.locator('.bottom-bar').getByRole('button', { name: 'Menu' })
  const navigation = page.locator('.side-navigation')
  await expect(navigation).toBeHidden()
  await page.locator('.beep').first().waitFor() // the page is there

  await menu.press('Enter')
  await expect(navigation.getByRole('link').first()).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(page.locator('main :focus, .bottom-bar :focus')).toHaveCount(0)
  await page.keyboard.press('Escape')
  await expect(navigation).toBeHidden()
  await expect(menu).toBeFocused()

  await menu.click()
  await expect(navigation).toBeVisible()
  await page.mouse.click(50, 500)
  await expect(navigation).toBeHidden()

  await menu.click()
  await navigation.getByRole('link', { name: 'Memberships' }).click()
  await expect(page).toHaveURL('/gym/tickets')
  await expect(navigation).toBeHidden()
  await menu.click()
  await navigation.getByRole('link', { name: 'Memberships' }).click() // back to the page behind it
  await expect(navigation).toBeHidden()

  await page.setViewportSize({ width: 1440, height: 900 })
  await expect(navigation).toBeVisible()
})

test('half a note for the colleagues is there again after its menu was closed', async ({ page }) => {
  await signIn(page, 'manager')
  const open = page.locator('.rail').getByRole('button', { name: /^Notes/ })
  const text = page.locator('.notes').getByLabel('Text').last()
  await open.click()
  await text.fill('The treadmill near the')
  await page.getByRole('button', { name: 'Close', exact: true }).click()
  await expect(text).toBeHidden()
  await open.click()
  await expect(text).toHaveValue('The treadmill near the')
})

test('when a dialog opens, the browser restyles less than half of the page', async ({ page, browser }) => {
  await signIn(page)
  await page.locator('.account-row').first().waitFor() // the desk draws the open accounts last
  await page.waitForLoadState('networkidle')
  await browser.startTracing(page, { categories: ['devtools.timeline'] })
  await page.getByRole('button', { name: 'Issue a one-time bill' }).first().click()
  await expect(page.locator('html.v-overlay-scroll-blocked')).toBeAttached()
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString())
  const styled = traceEvents.map(({ args }: { args: { elementCount?: number } }) => args.elementCount ?? 0)
  expect(Math.max(...styled)).toBeLessThan((await page.locator('#app *').count()) / 2)

  // What the kit writes on the page's root must not be inherited: the browser would restyle every element that does.
  const [written, inherited] = await page.evaluate(() => {
    const names = [...document.documentElement.style]
    const frame = getComputedStyle(document.querySelector('.frame-page')!)
    return [names, names.filter((name) => name.startsWith('--') && frame.getPropertyValue(name))]
  })
  expect(written).not.toEqual([])
  expect(inherited).toEqual([])
})

test('a client is found and opened without the mouse', async ({ page }) => {
  await signIn(page, 'manager')
  const field = page.getByPlaceholder('Start typing the client name')
  await field.focus()
  await page.keyboard.type('nata')
  const found = page.locator('.search-results').getByText('natalia.vargova@mail.example')
  await expect(found).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(found).toBeHidden()
  await expect(field).not.toBeFocused()
  await field.focus()
  await page.keyboard.type('natal')
  await expect(found).toBeVisible()

  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/clients\/\d+$/)
  await expect(field).not.toBeFocused() // or the next card would be read into it
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true })

  const insets = { top: 47, bottom: 34, left: 0, right: 0 }

  test('the frame leaves room for the notch, and gets pushes again when the app returns from the background', async ({
    page,
    service,
  }) => {
    const phone = await asPhone(page, { 'SafeArea.getSafeAreaInsets': { insets } }, 'ios')
    await signInByForm(page, 'manager')
    await page.locator('.bottom-bar').getByRole('link', { name: 'Clients' }).click()
    const title = page.getByRole('heading', { name: 'Clients', level: 1 })
    const top = async () => (await title.boundingBox())!.y
    expect(await top()).toBeGreaterThan(insets.top)

    const isListening = () => service.sockets.isListening(2)
    await expect.poll(isListening).toBe(true)
    await phone.emit('App.appStateChange', { isActive: false })
    await expect.poll(isListening).toBe(false)
    await phone.emit('App.appStateChange', { isActive: true })
    await expect.poll(isListening).toBe(true)
  })

  test('what lies over the page begins below the notch, and the round button covers nothing', async ({ page }) => {
    await asPhone(page, { 'SafeArea.getSafeAreaInsets': { insets } }, 'ios')
    await signInByForm(page, 'manager')
    await page.locator('.bottom-bar').getByRole('link', { name: 'Clients' }).click()
    const boxOf = async (shown: Locator) => (await shown.boundingBox())!
    const isBelowNotch = async (shown: Locator) => {
      await expect(shown).toBeVisible()
      await expect.poll(async () => (await boxOf(shown)).y).toBeGreaterThanOrEqual(insets.top)
      expect((await boxOf(shown)).y).toBeLessThan(3 * insets.top)
    }
    await page.getByRole('link', { name: /See docs/ }).click()
    await isBelowNotch(page.locator('.help-drawer .v-card-item'))
    await page.keyboard.press('Escape')
    const dial = page.getByRole('button', { name: 'Quick access', exact: true })
    for (const time of ['first', 'second']) {
      await dial.click()
      await page.getByRole('button', { name: 'Search among' }).click()
      await isBelowNotch(page.locator('.search-dialog .v-card'))
      await expect(page.locator('.search-dialog input'), time).toBeFocused()
      await page.keyboard.press('Escape')
    }

    const bar = page.locator('.bottom-bar')
    const [round, menu] = [await boxOf(dial), await boxOf(bar.getByText('Menu'))]
    expect(round.y).toBeGreaterThanOrEqual((await boxOf(bar)).y)
    expect(round.x).toBeGreaterThanOrEqual(menu.x + menu.width)

    await page.locator('.page-header').getByRole('button', { name: 'client' }).click()
    await isBelowNotch(page.getByRole('dialog').getByText('Register the client').first())

    await page.goto('/profile')
    await page.getByRole('button', { name: 'Edit profile' }).click()
    await isBelowNotch(page.locator('.v-snackbar__wrapper'))
  })

  test('breadcrumbs lead to the page that the bar then marks', async ({ page }) => {
    await signInByForm(page, 'manager')
    await page.goto('/gym/clients/1001')
    await page.locator('.breadcrumbs').getByRole('link', { name: 'Clients' }).click()
    await expect(page).toHaveURL('/gym/clients')
    await expect(page.locator('.bottom-bar [aria-current=page]')).toHaveText('Clients')
  })

  test('in an outage at the start the splash screen goes away, so that the message can be read', async ({
    page,
    service,
  }) => {
    const phone = await asPhone(page)
    await signInByForm(page, 'manager')
    service.fail('api/', 'silence')
    await page.clock.install()
    await page.reload()
    await expect(page.getByRole('alert').getByText('We are currently having a problem')).toBeVisible()
    await page.clock.fastForward(7_000)
    await expect.poll(async () => (await phone.calls()).map(({ call }) => call)).toContain('SplashScreen.hide')
  })
})

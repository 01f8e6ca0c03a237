import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })

/** Not checked: texts and pictures that can be pressed, and tiles in narrow rows, have no room for more height. */
const EXEMPT = '.bare-button, .locker-tile, .v-date-picker *, .v-chip__close, .activity-marker, .client-photo'

const tooLow = (page: Page) =>
  page.evaluate(
    (exempt) =>
      [...document.querySelectorAll<HTMLElement>('main button, main a.v-btn, .v-dialog button')]
        .filter((button) => !button.matches(exempt) && button.checkVisibility({ visibilityProperty: true }))
        .filter((button) => button.getBoundingClientRect().height < 43.5)
        .map((button) => `${location.pathname} ${button.ariaLabel ?? button.innerText} (${button.className})`),
    EXEMPT,
  )

test('a finger hits every button of the screens that the desk works with', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find(({ tickets, beeps }) => tickets.length && beeps.length)!
  await signIn(page)
  for (const path of [
    '/',
    '/gym/warehouse/opened-receipts',
    `/gym/clients/${client.id}`,
    `/gym/clients/${client.id}?navigation=notes`,
    '/gym/events',
    '/gym/reservations',
    '/gym/stats/sales',
  ]) {
    await page.goto(path)
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
    await expect(page.locator('.skeleton, .records-waiting')).toHaveCount(0)
    expect(await tooLow(page)).toEqual([])
  }
})

test('above the keyboard of a phone that is held sideways, a whole field finds room', async ({ page }) => {
  await signIn(page)
  await page.getByRole('button', { name: 'Client', exact: true }).tap()
  const dialog = page.getByRole('dialog')
  const field = dialog.locator('.v-input', { has: page.getByLabel('Email') })
  await page.setViewportSize({ width: 844, height: 190 })
  await field.scrollIntoViewIfNeeded()
  await expect(field).toBeInViewport({ ratio: 0.99 })
  await dialog.getByRole('textbox', { name: 'Name and surname' }).fill('Somebody')
  await dialog.getByRole('button', { name: 'Register the client' }).tap()
  await expect(dialog).toHaveCount(0)
})

test('the back button of a phone closes what lies over the page before it leaves the page', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/clients')
  const title = page.getByRole('heading', { level: 1 })
  const navigation = page.locator('.side-navigation')
  await page.getByText('Events', { exact: true }).last().tap()
  await expect(title).toHaveText('Events')

  const menu = page.locator('.v-menu.v-overlay--active')
  await page.getByRole('button', { name: 'Settings' }).first().tap()
  await expect(menu).toBeVisible()
  await page.goBack()
  await expect(menu).toHaveCount(0)
  await page.getByText('Menu', { exact: true }).tap()
  await expect(navigation).toHaveClass(/open/)
  await page.goBack()
  await expect(navigation).not.toHaveClass(/open/)
  await expect(title).toHaveText('Events')
  await page.goBack()
  await expect(title).toHaveText('Clients')
})

test('a finger that scrolls over a slider orders no more cards; a tap does', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/quick-access')
  await page.getByText('Do you want to order cards?').tap()
  const slider = page.getByRole('slider', { name: 'Number of cards' })
  await slider.scrollIntoViewIfNeeded()
  const track = page.locator('.v-slider-track')
  const { x, y, width } = (await track.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  for (const [type, ...touchPoints] of [
    ['touchStart', { x: x + width * 0.8, y }],
    ['touchMove', { x: x + width * 0.8, y: y - 50 }],
    ['touchEnd'],
  ] as const)
    await finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  await expect(slider).toHaveAttribute('aria-valuenow', '200')
  await track.tap()
  await expect(slider).toHaveAttribute('aria-valuenow', '600')
})

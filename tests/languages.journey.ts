import { expect, signIn, test } from './journey'

test.use({ serviceWorkers: 'allow' })

/** A key instead of its text, like "card_loaded" or "days.monday". */
const KEY = /\b[a-z]+(_[a-z0-9]+)+\b|\b(days|breadcrumbs|dialogs|form_data|ticket_types)\.\w+/

test('no screen lacks a text in any language, and each request names the language', async ({ page, service }) => {
  await signIn(page)
  const pages = ['/', '/profile', '/gym/clients', '/gym/quick-access']
  for (const [name, locale, logout] of [
    ['Slovenčina', 'sk', 'Odhlásiť'],
    ['Česky', 'cs', 'Odhlásit'],
    ['Polski', 'pl', 'Wyloguj'],
    ['English', 'en', 'Logout'],
  ] as const) {
    await page
      .getByRole('button', { name: /^(Slovenčina|Česky|Polski|English)$/ })
      .first()
      .click()
    await page.getByText(name, { exact: true }).click()
    await page.locator('.profile-name').click()
    await expect(page.getByText(logout).first()).toBeVisible()
    await page.keyboard.press('Escape')

    for (const path of pages) {
      await page.goto(path)
      await expect(page.locator('.side-navigation')).toBeVisible()
      expect((await page.locator('body').innerText()).match(KEY), `${path} in ${name}`).toBeNull()
    }
    const asked = service.requests.findLast((request) => request.path.startsWith('/api/v2'))
    expect(asked!.headers.get('locale')).toBe(locale)
    await expect(page.locator('html')).toHaveAttribute('lang', locale)
  }
})

test('a language that is chosen without a network appears as soon as the network is back', async ({
  page,
  context,
}) => {
  await page.goto('/login')
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.getByRole('button', { name: 'English' }).click()
  await page.getByText('Polski', { exact: true }).click()
  await expect(page.getByRole('button', { name: 'Polski' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByRole('button', { name: 'Zaloguj się', exact: true })).toBeVisible()
})

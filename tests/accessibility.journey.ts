import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { beepsOf } from '../service/desk'
import { expect, signIn, test } from './journey'
import { openClass } from './months'
import { changeTheme, open, screensOf, WAITING } from './screens'

const WCAG = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']
/**
 * Not checked: gyms choose the colours of their classes, and writers those of their texts. Hidden and past records are
 * pale on purpose, until somebody points at them.
 */
const EXEMPT = ['[class*=text-primary-typography]', '.offline-event', '.rich-text', '.post-hidden', '.improvement-over']

/** What axe finds wrong in a part of the page, once everything has loaded and nothing moves any more. */
async function faultsOf(page: Page, part: string, rules = WCAG) {
  // Twice, since what has come into view may load more.
  for (let round = 0; round < 2; round++) {
    await expect(page.locator(WAITING)).toHaveCount(0)
    await page.evaluate(async () => {
      // The animation of a new element begins only in the next frame.
      for (let frame = 0; frame < 3; frame++) {
        const ending = document.getAnimations().filter(({ effect }) => effect!.getComputedTiming().endTime !== Infinity)
        await Promise.allSettled(ending.map(({ finished }) => finished))
        await new Promise(requestAnimationFrame)
      }
    })
  }
  const { violations } = await new AxeBuilder({ page })
    .include(part)
    .exclude(EXEMPT.join())
    .options({
      runOnly: rules,
      rules: rules === WCAG ? { 'heading-order': { enabled: true }, 'landmark-one-main': { enabled: true } } : {},
      resultTypes: ['violations'],
    })
    .setLegacyMode() // in half the time; only frames of other sites would need more
    .analyze()
  return violations.map(({ help, nodes }) => `${help}: ${nodes.map(({ html }) => html).join('\n')}`)
}

/** Expects no faults in a part of the page in the light theme, and readable colours in the dark one. */
async function expectAccessible(page: Page, part: string, name: string) {
  expect.soft(await faultsOf(page, part), name).toEqual([])
  const isDark = (await page.locator('html').getAttribute('data-theme')) === 'dark'
  if (isDark) return // the back office has no other theme
  await changeTheme(page, 'dark')
  expect.soft(await faultsOf(page, part, ['color-contrast']), `${name}, dark`).toEqual([])
  await changeTheme(page, 'light')
}

/** The screens are shared out among tests that run side by side: one alone would take longer than all others. */
const SHARES = 4
const RUNS = [...Array.from({ length: SHARES }, (_, share) => ['owner', share] as const), ['operator', 0] as const]

for (const [who, share] of RUNS)
  test(`every screen of the ${who} can be read, reached and heard: ${share + 1}`, async ({ page, service }) => {
    test.setTimeout(20 * 60_000) // dozens of screens, each with its tabs
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.goto('/login')
    await expectAccessible(page, 'html', '/login')
    beepsOf(service.gyms[0]!, () => true)[0]!.flags.push('noticket') // so that its warning is checked, too
    await signIn(page, who)
    await expect(page.locator('html')).toHaveAttribute('data-theme', who === 'operator' ? 'dark' : 'light')
    if (who === 'owner') await page.locator('.beep-request').first().waitFor() // it loads last
    await expectAccessible(page, 'html', 'the frame')
    const isOwn = (path: string) => path.startsWith('/administration') === (who === 'operator')
    const screens = (await screensOf(page)).filter(isOwn)
    for (const path of screens.filter((_, index) => who === 'operator' || index % SHARES === share)) {
      if (!(await open(page, path))) continue
      await expectAccessible(page, 'main', path)
      for (const tab of (await page.locator('main').getByRole('tab').all()).slice(1)) {
        await tab.click()
        await expectAccessible(page, 'main', `${path}: ${await tab.textContent()}`)
      }
    }
  })

/** The dialogs with the most kinds of fields: the page and the button that opens each. */
const DIALOGS = [
  ['/gym/clients', 'Add client'],
  ['/gym/tickets', 'Add membership template'],
  ['/gym/events', 'Add template'],
  ['/gym/employees', 'Add a new user account'],
  ['/gym/administration/settings?navigation=identity', 'Edit photos'],
] as const

test('the largest dialogs can be read, reached and heard', async ({ page }) => {
  test.slow()
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await signIn(page)
  for (const [path, button] of DIALOGS) {
    await page.goto(path)
    await page.getByRole('button', { name: button }).first().click()
    const dialog = page.getByRole('dialog')
    await expect(dialog).toBeVisible()
    const folds = dialog.locator('.v-expansion-panel-title:not(.v-expansion-panel-title--static)')
    for (const fold of await folds.all()) await fold.click()
    await expectAccessible(page, '.v-overlay-container', button)
  }
})

test('the choices of selects can be read, reached and heard: with a label, without one, and more than fit', async ({
  page,
}) => {
  await signIn(page)
  for (const [path, field] of [
    ['/gym/stats/charts?navigation=advanced-attendance', 'Type *'],
    ['/gym/stats/charts?navigation=advanced-attendance', 'Filter clients who'],
    ['/gym/administration/categories/1', 'Select a template'],
  ] as const) {
    await page.goto(path)
    const select = page.getByRole('combobox', { name: field }).first()
    await expect(select).toBeEnabled() // a key, unlike a click, doesn't wait until the choices have loaded
    await select.press('Enter')
    await expect(page.getByRole('listbox', { name: field })).toBeVisible()
    expect.soft(await faultsOf(page, '.v-overlay-container'), field).toEqual([])
  }
})

test('what is wrong in a field can be read in a dark menu, too', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('auth.themeDark', 'true'))
  await signIn(page)
  await page.goto('/gym/administration/integrations')
  await page.getByRole('tab', { name: 'Access points' }).click()
  await page.getByRole('button', { name: 'Reset password' }).click()
  const field = page.locator('.v-overlay-container').getByLabel('Password', { exact: true }).first()
  await field.focus()
  await field.blur()
  await expect(page.getByText('Password is required').first()).toBeVisible()
  expect(await faultsOf(page, '.v-overlay-container')).toEqual([])
})

test('the participants of a class can be read, reached and heard on a phone', async ({ page, service }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn(page)
  await page.goto('/gym/events')
  await openClass(page, service, 'Family circuit')
  await expect(page.getByRole('dialog').locator('.participant-name').first()).toBeVisible()
  expect(await faultsOf(page, '.v-overlay-container')).toEqual([])
})

test('the kiosk, a printed page and strips that scroll can be reached and heard', async ({ page }) => {
  await signIn(page)
  for (const [path, shown, width] of [
    ['/standalone-check-in', '.kiosk-people > *', 1280],
    ['/print/qr-code', 'main', 1280],
    ['/gym/clients/1001', '.achievement', 390],
    ['/gym/warehouse/stocktakings/1', '.sheet-categories', 390],
  ] as const) {
    await page.setViewportSize({ width, height: 800 })
    await page.goto(path)
    await page.locator(shown).first().waitFor({ state: 'attached' })
    expect.soft(await faultsOf(page, 'html'), path).toEqual([])
  }
})

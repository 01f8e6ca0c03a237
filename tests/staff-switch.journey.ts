import type { Page } from '@playwright/test'
import { expect, gymName, signIn, test } from './journey'

const dialogOf = (page: Page) => page.getByRole('dialog').filter({ hasText: 'Accounts' })
const whoIsIn = (page: Page) => page.locator('.profile-name')

async function openSwitch(page: Page) {
  await whoIsIn(page).click()
  await page.locator('.v-menu').getByRole('button', { name: 'Switch account' }).click()
  const dialog = dialogOf(page)
  await expect(dialog.getByRole('radio')).toHaveCount(2)
  return dialog
}

test('a colleague takes over the desk with the right password only', async ({ page, service }) => {
  await signIn(page, 'owner')
  await page.goto('/profile')
  const dialog = await openSwitch(page)
  const notice = page.locator('.v-snackbar__content')
  await expect(dialog.getByLabel('Password', { exact: true })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(dialog).toBeHidden()
  await openSwitch(page)
  await expect(dialog.getByLabel('Martin Hudák')).toBeChecked()
  await dialog.getByLabel('Simona Kučerová').check()

  await dialog.getByLabel('Password', { exact: true }).fill('wrong')
  await dialog.getByRole('button', { name: 'Switch account' }).click()
  await expect(notice).toContainText('Incorrect password, account change failed')

  const recover = service.fail('api/v2/validate', 500)
  await dialog.getByLabel('Password', { exact: true }).fill('demo-kavoro')
  await page.keyboard.press('Enter')
  await expect(notice).toContainText('We are currently having a problem connecting to our servers')
  await expect(whoIsIn(page)).toHaveText('Zuzana Kráľová')
  recover()

  const reloaded = page.waitForEvent('load')
  await page.keyboard.press('Enter')
  await reloaded
  await expect(page).toHaveURL('/')
  await expect(whoIsIn(page)).toHaveText('Simona Kučerová')
  await expect(dialogOf(page)).toBeHidden()
})

for (const answer of [401, 503, 'silence'] as const)
  test(`a switch that fails half-way (${answer}) ends on the sign-in page, ready for anybody`, async ({
    page,
    service,
  }) => {
    await signIn(page, 'owner')
    await page.goto('/profile')
    const dialog = await openSwitch(page)
    const recover = service.fail('api/v2/login', answer)
    await dialog.getByLabel('Password', { exact: true }).fill('demo-kavoro')
    await page.keyboard.press('Enter')
    await expect(page).toHaveURL('/login')
    recover()

    await page.locator('input[type=password]').fill('demo-kavoro')
    await page.keyboard.press('Enter')
    await expect(page).toHaveURL('/')
    await expect(whoIsIn(page)).toHaveText('Zuzana Kráľová')
  })

test('the owner of two gyms moves to the other one', async ({ page }) => {
  await signIn(page, 'owner')
  await page.goto('/profile')
  await gymName(page).getByRole('button').click()
  await dialogOf(page).getByRole('button', { name: 'Switch account' }).click()
  await expect(page).toHaveURL('/')
  await expect(gymName(page)).toHaveText('Iron Vole Prešov')
})

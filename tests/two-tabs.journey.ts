import type { Page } from '@playwright/test'
import { expect, fillSignIn, gymName, holdBack, signInByForm, test } from './journey'
import { asPhone } from './phone'

const dialogOf = (page: Page) => page.getByRole('dialog')
const nameField = (page: Page) => dialogOf(page).getByRole('textbox', { name: 'Name and surname' })

async function startRegistration(page: Page, name: string) {
  await page.getByRole('button', { name: 'Add client' }).click()
  await expect(nameField(page)).toHaveValue('')
  await nameField(page).fill(name)
}

async function switchGym(page: Page) {
  await gymName(page).getByRole('button').click()
  await dialogOf(page).getByRole('button', { name: 'Switch account' }).click()
}

for (const mode of ['browser', 'phone'] as const)
  test.describe(`two tabs (${mode})`, () => {
    test.slow() // two pages at a time
    let other: Page
    test.beforeEach(async ({ page, context }) => {
      other = await context.newPage()
      if (mode === 'phone') await Promise.all([asPhone(page), asPhone(other)])
      await signInByForm(page)
      await other.goto('/gym/clients')
      await expect(gymName(other)).toHaveText('Iron Vole Košice')
    })

    test('a client is registered in the gym that the page names', async ({ page, service }) => {
      const [former, next] = service.gyms
      const release = await holdBack(page, '**/accounts/switch')
      await startRegistration(other, 'Half Typed')
      const asked = page.waitForRequest('**/accounts/switch')
      await switchGym(page)
      await asked
      await dialogOf(other).getByRole('button', { name: 'Register the client' }).click()

      // While the gym changes, nothing is sent; then the tab belongs to the other gym, without the form.
      release()
      await expect(gymName(page)).toHaveText('Iron Vole Prešov')
      await expect(gymName(other)).toHaveText('Iron Vole Prešov')
      await expect(other).toHaveURL('/')
      expect([...former!.clients, ...next!.clients].some(({ user }) => user.name === 'Half Typed')).toBe(false)

      await other.goto('/gym/clients')
      await startRegistration(other, 'Júlia Nováková')
      await dialogOf(other).getByRole('button', { name: 'Register the client' }).click()
      await expect(dialogOf(other)).toBeHidden()
      expect(next!.clients[0]!.user.name).toBe('Júlia Nováková')
    })

    test('who signs out does so everywhere, and the next person finds nothing half-typed', async ({ page }) => {
      await startRegistration(other, 'Half Typed')
      await page.goto('/logout')
      await expect(other).toHaveURL('/login')

      await page.getByRole('button', { name: 'Not you?' }).click()
      await fillSignIn(page, 'manager')
      await page.keyboard.press('Enter')
      await expect(other).toHaveURL('/')
      await expect(other.locator('.profile-name')).toHaveText('Martin Hudák')
      await expect(dialogOf(other)).toBeHidden()
    })
  })

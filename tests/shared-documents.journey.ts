import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'

const row = (page: Page, name: string) => page.locator('.records-table tr', { hasText: name })
const menu = (page: Page) => page.locator('.v-menu.v-overlay--active .v-card', { hasText: 'Share document' })

async function choose(page: Page, field: string, option: string | RegExp) {
  await menu(page).locator('.v-select', { hasText: field }).locator('.v-field').click()
  await page.getByRole('option', { name: option }).click()
}

test('a document reaches the one client it is meant for, and nobody else', async ({ page, service }) => {
  const client = service.gyms[0]!.clients[2]!
  await signIn(page)
  await page.getByRole('link', { name: 'Shared documents' }).click()
  await row(page, 'Draft of the price list').getByRole('button', { name: 'Sharing' }).click()
  const share = menu(page).locator('[type=submit]')
  const reader = menu(page).getByLabel('Client', { exact: true })

  // A category that was chosen before isn't taken for a client.
  await choose(page, 'Type', 'Categories')
  await choose(page, 'Categories *', 'Student')
  await menu(page).getByLabel('Title').fill('Your offer')
  await choose(page, 'Type', 'Clients')
  await expect(share).toHaveText('Share with all clients')

  // A half-typed name means one client, so the document must not be shared with all.
  const half = client.user.email!.slice(0, 8)
  await reader.pressSequentially(half)
  for (const document of ['Opening hours', 'Draft of the price list']) {
    await menu(page).getByText('Share document').click()
    await expect(reader).toHaveValue(half)
    await expect(share).toBeDisabled()
    await menu(page).getByRole('button', { name: 'Close' }).click()
    await row(page, document).getByRole('button', { name: 'Sharing' }).click()
  }
  await expect(share).toBeDisabled()
  await reader.fill('')
  await expect(share).toHaveText('Share with all clients')
  await reader.pressSequentially(client.user.email!)
  await expect(share).toBeDisabled()
  await page.getByRole('option', { name: client.user.name }).click()
  await reader.press('Control+A')
  await reader.press('Delete')
  await menu(page).getByText('Share document').click()
  await expect(reader).toHaveValue(new RegExp(client.user.name))
  await expect(share).toHaveText('Share')
  await expect(share).toBeEnabled()

  const recover = service.fail('4/share', 422, { errors: { name: ['This title is taken.'] } })
  await share.click()
  await expect(menu(page).getByText('This title is taken.')).toBeVisible()
  recover()
  await menu(page).getByLabel('Title').fill('Your own offer')
  await share.click()
  await expect(menu(page).getByRole('link', { name: client.user.name })).toBeVisible()
  await expect(share).toBeDisabled()
  await expect(menu(page).getByLabel('Title')).toHaveValue('')
  const { body } = service.requests.findLast(({ path }) => path.endsWith('/share'))!
  expect(body).toMatchObject({ type: 'clients', shareable_id: client.id, name: 'Your own offer' })

  await menu(page).getByRole('button', { name: 'Cancel sharing and delete' }).click()
  await page.getByRole('button', { name: 'Confirm and delete' }).click()
  await expect(row(page, 'Draft of the price list').getByRole('button', { name: 'Sharing' })).toHaveText('Sharing')
  await expect(menu(page).getByRole('link', { name: client.user.name })).toHaveCount(0)

  // After that, the client's name is gone from the form, and a document can be shared with all clients.
  await choose(page, 'Type', 'Clients')
  await menu(page).getByLabel('Title').fill('House rules')
  await share.click()
  await expect(menu(page).getByText('All clients', { exact: true })).toBeVisible()
})

import type { Page } from '@playwright/test'
import { expect, listens, signIn, test } from './journey'

const dialog = (page: Page) => page.getByRole('dialog')

async function choose(page: Page, field: string, option: string) {
  await dialog(page).locator('.v-select', { hasText: field }).locator('.v-field').click()
  await page.getByRole('option', { name: option }).click()
}

test('cards of the gym are bound one after the other', async ({ page, service }) => {
  const read = (uuid: string, isNew = true) => service.pushToGym(1, 'CardNotification', { uuid, new: isNew })
  const chip = dialog(page).getByLabel('Special card', { exact: true })
  const save = () => dialog(page).getByRole('button', { name: 'Save' }).click()
  await signIn(page)
  await page.goto('/gym/administration/modules?navigation=special_cards')
  await listens(service)
  await page.getByRole('button', { name: 'Add a new special card' }).click()
  await dialog(page).getByRole('button', { name: 'Continuous registration mode' }).click()

  await choose(page, 'Function', 'Register a check-in - Man')
  await choose(page, 'Action', 'Wellness')
  await choose(page, 'Function', 'Access to the gym - Entry card')
  await dialog(page).getByLabel('Title').fill('Day entry 1')
  read('04known1', false)
  read('04a1')
  await expect(chip).toHaveValue('04a1')
  await save()
  await expect(dialog(page).getByText('Choose what the card does.')).toBeVisible()

  await choose(page, 'Action', 'Items only')
  await dialog(page).getByLabel('Mandatory items selection').fill('towel')
  await page.getByRole('option', { name: 'Towel rental' }).click()
  await page.keyboard.press('Escape')
  await save()
  await expect(chip).toHaveValue('')
  await dialog(page).getByLabel('Title').fill('Day entry 2')
  read('04a2')
  await expect(chip).toHaveValue('04a2')
  await save()
  await expect(chip).toHaveValue('')

  const does = { action: 'lock_point:entry', options: 'products_only', mandatory_products: [9] }
  const bound = service.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('special-cards'))
  expect(bound.map(({ body }) => body)).toEqual([
    { name: 'Day entry 1', uuid: '04a1', ...does, options: '', mandatory_products: [] }, // refused
    { name: 'Day entry 1', uuid: '04a1', ...does },
    { name: 'Day entry 2', uuid: '04a2', ...does },
  ])

  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(async () => {
    read('04a3') // a card opens no dialog right after somebody has typed
    await expect(dialog(page).getByRole('button', { name: 'Register the client' })).toBeVisible({ timeout: 1000 })
  }).toPass()
})

test('a half-typed reward for charged memberships survives other changes on the page', async ({ page }) => {
  const text = page.getByLabel('Description')
  await signIn(page)
  await page.goto('/gym/administration/rewards?navigation=special')
  await text.fill('The twelfth month is free')
  await page.getByRole('button', { name: 'Add special reward' }).click()
  await choose(page, 'Type', 'Birthday')
  await dialog(page).getByLabel('Reward text').fill('A shake')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(page.locator('.records-table tr', { hasText: 'A shake' })).toBeVisible()
  await expect(text).toHaveValue('The twelfth month is free')

  await page.locator('.page-header-dial').getByRole('button').first().click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await page.getByRole('button', { name: 'Discard changes' }).click()
  await expect(text).toHaveValue('The eleventh month is free')

  await page.locator('.charged-tickets').getByRole('button', { name: 'Delete' }).click()
  await expect(text).toHaveValue('')
  await expect(page.locator('.charged-tickets').getByRole('button', { name: 'Save' })).toBeDisabled()
})

test('staff who are no owners look at the lists, and change none', async ({ page }) => {
  await signIn(page, 'manager')
  for (const [address, name, buttons] of [
    ['modules', 'Wellness', 2],
    ['categories', 'Student', 0],
    ['rewards', '50 visits', 0],
  ] as const) {
    await page.goto(`/gym/administration/${address}`)
    const row = page.locator('.records-table tr', { hasText: name })
    await expect(row).toBeVisible()
    await expect(row.getByRole('button', { disabled: true })).toHaveCount(buttons)
    await expect(row.getByRole('button', { disabled: false })).toHaveCount(0)
    await expect(page.locator('.page-header-actions').locator('a, button')).toHaveCount(0)
  }
})

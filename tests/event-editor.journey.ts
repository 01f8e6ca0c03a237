import type { Page } from '@playwright/test'
import { expect, signIn, test } from './journey'
import { openClass } from './months'

const dialog = (page: Page) => page.getByRole('dialog')
const field = (page: Page, name: string) => dialog(page).getByLabel(name)
const template = (page: Page, name: string) => page.locator('.template-row', { hasText: name })
const event = (page: Page, name: string) => page.locator('.calendar-event', { hasText: name })
async function choose(page: Page, label: string, option: string) {
  await dialog(page).locator('.v-select', { hasText: label }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}
async function edit(page: Page) {
  await expect(page.locator('.v-bottom-sheet__content')).toBeFocused() // it is fully open
  await page.getByRole('dialog').getByRole('button', { name: 'Action' }).first().press('Enter')
  const update = page.locator('.v-list-item').filter({ hasText: /^Update$/ })
  await expect(update).toBeVisible()
  await page.keyboard.press('ArrowDown')
  await expect(update).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(field(page, 'Title')).toBeFocused()
}

test('the owner makes a template, publishes a class from it, changes it and all others, and calls one off', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/events')
  await page.getByRole('button', { name: 'Add template' }).last().click()
  await expect(page.getByRole('dialog')).toContainText('Add template')
  await expect(field(page, 'Title')).toBeFocused()
  await page.keyboard.type('Aerial yoga')
  await field(page, 'Time from').fill('1930')
  await field(page, 'Duration').fill('75')
  await field(page, 'Capacity').first().fill('8')
  await field(page, 'Price with VAT').fill('12,5')
  await dialog(page).getByRole('button', { name: 'Deadlines and priorities' }).click()
  await choose(page, 'Sign-in deadline', '4h')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(dialog(page)).toHaveCount(0)

  // In the next month, so that the day isn't over whenever this runs.
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByRole('button', { name: 'Show more' }).click()
  await template(page, 'Aerial yoga').hover()
  await page.mouse.down()
  await page.locator('.day-label', { hasText: /^15\./ }).hover({ force: true })
  await page.mouse.up()
  await expect(field(page, 'Time from')).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(event(page, 'Aerial yoga')).toContainText('19:30')

  await template(page, 'Aerial yoga').getByRole('button', { name: 'Action' }).click()
  await page.getByText('Bulk edit created events').click()
  await expect(field(page, 'Title')).toBeFocused()
  await field(page, 'Price with VAT').fill('14')
  await dialog(page).getByRole('button', { name: 'Update' }).click()
  await expect(dialog(page)).toHaveCount(0)

  await event(page, 'Aerial yoga').click()
  await expect(page.getByRole('heading', { name: 'Aerial yoga (14.00 €)' })).toBeVisible()
  await edit(page)
  await field(page, 'Time from').fill('20')
  await dialog(page).getByRole('button', { name: 'Deadlines and priorities' }).click()
  await expect(dialog(page).locator('.v-select', { hasText: 'Sign-in deadline' })).toContainText('4h')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(event(page, 'Aerial yoga')).toContainText('20:00')
  await expect(dialog(page)).toHaveCount(1)
  await expect(dialog(page).getByRole('button', { name: 'Action' }).first()).toBeFocused()
  await dialog(page).getByRole('button', { name: 'Close' }).click()

  await page.getByRole('button', { name: 'Today', exact: true }).click()
  await openClass(page, service, 'Spinning')
  await expect(page.getByRole('tab', { name: 'Signed-in' })).toContainText(/[1-9]/)
  await edit(page)
  await page.getByRole('button', { name: 'Cancel event' }).click()
  await page.getByLabel('Cancellation reason').fill('The trainer is ill')
  await page.keyboard.press('Escape')
  await expect(page.getByLabel('Cancellation reason')).toBeHidden()
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await page.getByRole('button', { name: 'Cancel event' }).click()
  await page.getByRole('button', { name: 'Confirm event cancellation' }).click()
  await expect(dialog(page).last()).toContainText('The trainer is ill')
  await page.getByRole('button', { name: 'Confirm', exact: true }).click()
  await expect(page.getByText('The event has been cancelled')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Spinning' })).toContainText('Cancelled')
  await expect(page.getByRole('tab', { name: 'Signed-in' })).not.toContainText(/[1-9]/)
})

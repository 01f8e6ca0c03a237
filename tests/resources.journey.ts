import type { Page } from '@playwright/test'
import { day } from '../service/time'
import { expect, signIn, test } from './journey'

const dialog = (page: Page) => page.getByRole('dialog')
const field = (page: Page, name: string) => dialog(page).getByLabel(name).first()
/** What can be booked on the day that is shown. */
const offered = (page: Page) => page.locator('.slot-grid button')
async function type(page: Page, name: string, text: string) {
  await field(page, name).click()
  await page.keyboard.type(text, { delay: 60 })
}
async function addTime(page: Page, from: string, to: string) {
  await dialog(page).getByRole('button', { name: 'Add new time' }).click()
  const menu = page.locator('.v-menu')
  await expect(menu.getByLabel('Time from')).toBeFocused()
  await page.keyboard.type(from, { delay: 60 })
  await menu.getByLabel('Time to').click()
  await page.keyboard.type(to, { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(menu).toHaveCount(0)
}
async function save(page: Page) {
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(dialog(page)).toHaveCount(0)
}

test('an owner makes a court, sets its hours, shortens some days by a rule, and deletes it', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/reservations')
  await page.getByRole('button', { name: 'Add reservation template' }).click()
  await expect(field(page, 'Title')).toBeFocused()
  await page.keyboard.type('Padel court')
  await type(page, 'Capacity', '1')
  await type(page, 'Price with VAT', '15')
  await type(page, 'Time interval', '60')
  await type(page, 'Furthest reservation', '14')
  await type(page, 'Shortest reservation', '2')
  await expect(dialog(page)).toContainText('120 minutes')
  await save(page)

  await page.getByRole('button', { name: 'Padel court' }).click()
  await page.waitForURL(/reservable=\d+/)
  await page.goto(`${page.url()}&date=${day(1)}`) // today, some of the hours are over
  /** A court without hours leads to them in its day, too. */
  const openTimes = () => page.getByRole('button', { name: 'Change settings' }).last().click()
  await openTimes()
  await addTime(page, '8', '20')
  await dialog(page).getByRole('button', { name: '12:00' }).click()
  await save(page)
  await expect(offered(page)).toHaveCount(11)

  await openTimes()
  await expect(dialog(page)).toContainText('08:00 - 20:00 (15')
  await expect(dialog(page).getByRole('button', { name: '12:00' })).toHaveAttribute('aria-pressed', 'true')
  await dialog(page).getByRole('tab', { name: 'Rewrite rules' }).click()
  await addTime(page, '9', '10')
  await save(page)
  await expect(offered(page)).toHaveText([/^09:00/])

  await openTimes()
  await expect(dialog(page).getByRole('row', { name: '09:00 - 10:00' })).toContainText('Active')
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await expect(dialog(page)).toHaveCount(0)

  await page.getByRole('button', { name: 'Update', exact: true }).click()
  await expect(field(page, 'Title')).toHaveValue('Padel court')
  await dialog(page).getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(page.getByRole('tab', { name: 'Padel court' })).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Squash court' })).toBeVisible()
})

test('the text that an owner writes for e-mails about bookings is there the next time', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/reservations')
  const write = async () => {
    await page.locator('main').getByRole('button', { name: 'Settings', exact: true }).click()
    await page.getByText('Set custom email text').click()
    await expect(dialog(page).getByRole('textbox')).toBeFocused()
  }
  await write()
  await page.keyboard.type('Bring indoor shoes', { delay: 60 })
  await save(page)
  await write()
  await expect(dialog(page).getByRole('textbox')).toHaveText('Bring indoor shoes')
})

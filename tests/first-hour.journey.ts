import type { Page } from '@playwright/test'
import { isInGym } from '../service/visits'
import { expect, gymName, listens, signIn, test } from './journey'

const step = (page: Page, name: string) => page.locator('.setup-step').filter({ hasText: name })

test('the owner of a gym that sells nothing yet is led to the first check-in', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  gym.templates = []
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await expect(page).toHaveURL('/getting-started')
  await page.getByRole('button', { name: 'I have a tablet' }).click()
  await page.getByRole('button', { name: 'I have set up the tablet' }).click()
  await page.getByRole('button', { name: 'I understand everything' }).click()
  await expect(dialog).toHaveCount(0)

  // The dialog for a new membership is open already, and leads back.
  await step(page, 'Memberships').click()
  await dialog.locator('.v-select', { hasText: 'Type *' }).click()
  await page.getByRole('option', { name: 'Period', exact: true }).click()
  await page.getByLabel('Title').fill('Monthly pass')
  await page.keyboard.press('Enter')
  await page.getByLabel('Number of days').fill('30')
  await page.getByLabel('Price with VAT').fill('40')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page).toHaveURL('/getting-started')
  await expect(dialog).toHaveCount(0)

  await step(page, 'Register your first client').click()
  await dialog.getByRole('textbox', { name: 'Name and surname' }).fill('Júlia Nováková')
  await dialog.getByLabel('Card number').fill('004299')
  await dialog.getByLabel('Charge membership').press('Enter')
  await page.getByRole('option', { name: 'Monthly pass', exact: true }).click()
  await dialog.getByRole('button', { name: 'Register the client' }).click()
  await expect(dialog).toHaveCount(0)

  await page.reload()
  await expect(page.getByRole('heading', { name: '2. First records' })).toBeVisible()
  await expect(dialog).toHaveCount(0)
  await expect(page.locator('.setup-step .text-success')).toHaveCount(2)
  await page.getByRole('button', { name: 'Finish getting started' }).click()
  await expect(page).toHaveURL('/')
  await listens(service)
  await request.post(`/api/v1/reader/pip/${gym.uuid}/004299`)
  await expect(page.locator('.beep').first()).toContainText('Júlia Nováková')
  expect(isInGym(gym.clients[0]!)).toBe(true)
})

test('a gym in use stays as it is on a device where another one is being set up', async ({ page, service }) => {
  const [used, fresh] = service.gyms
  fresh!.templates = []
  await signIn(page)
  const reminder = page.getByText('You are currently in initial setup mode')
  const switchTo = async (gym: string) => {
    await gymName(page).getByRole('button').click()
    await page.getByRole('dialog').getByRole('button', { name: 'Switch account' }).click()
    await expect(gymName(page)).toHaveText(gym)
  }
  await switchTo(fresh!.name)
  await expect(page).toHaveURL('/getting-started')
  await page.getByRole('button', { name: 'I understand everything' }).click()
  await page.goto('/profile')
  await expect(reminder).toBeVisible()

  await switchTo(used!.name)
  await page.goto('/gym/tickets')
  await expect(page.getByText('Monthly membership').first()).toBeVisible()
  await expect(reminder).toBeHidden()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await switchTo(fresh!.name)
  await expect(reminder).toBeVisible()
})

test('the owner puts the reception on the map', async ({ page, service }) => {
  const { profile } = service.gyms[0]!
  Object.assign(profile, { lat: null, lng: null })
  await signIn(page)
  await page.getByRole('button', { name: 'Complete your gym settings' }).click()
  await page.getByRole('button', { name: 'Set location' }).click()
  const save = page.getByRole('button', { name: 'Save', exact: true })
  await expect(save).toBeDisabled()
  const map = page.getByRole('application', { name: 'Gym location' })
  await map.hover() // waits until its dialog is fully open
  const { x, y, width, height } = (await map.boundingBox())!
  await page.mouse.down()
  await page.mouse.move(x + width / 2 - 182, y + height / 2, { steps: 4 }) // a degree of longitude
  await page.mouse.up()
  await save.click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(profile.lat).toBeCloseTo(48.1486, 3)
  expect(profile.lng).toBeCloseTo(18.107, 1)
  await expect(page.getByRole('listitem').filter({ hasText: 'Gym location' }).locator('.text-success')).toBeVisible()
})

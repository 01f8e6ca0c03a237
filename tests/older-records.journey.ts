import type { Page } from '@playwright/test'
import { reservations } from '../service/demo/reservations'
import { events } from '../service/demo/timetable'
import { isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'

/** Takes fields out of the records in an answer, as if they had been made before the service knew these fields. */
const lacks = (page: Page, path: RegExp, ...fields: string[]) =>
  page.route(path, async (route) => {
    const response = await route.fetch()
    const json = JSON.parse(await response.text(), function (this: object, key, value) {
      return 'id' in this && fields.includes(key) ? null : value
    })
    await route.fulfill({ response, json })
  })

test('older records are shown although they lack what was added later', async ({ page, service }) => {
  await lacks(page, /reservables\/\d+\/reservations\//, 'passcodes', 'reserved_by')
  await lacks(page, /events\/templates\//, 'presentation_photos')
  await lacks(page, /manager\/clients\/\d+$/, 'shared_tickets', 'favourite_lockers', 'categories')
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets }) => tickets.length)!
  const booking = reservations(gym).find(({ non_client, signed_out_at }) => non_client && !signed_out_at)!

  await signIn(page)
  const day = booking.times[0]!.time_from.slice(0, 10)
  await page.goto(`/gym/reservations?reservable=${booking.reservable_id}&date=${day}`)
  await expect(page.getByText(booking.non_client!.name).first()).toBeVisible()
  await page.goto('/gym/events')
  await expect(page.getByRole('listitem').filter({ hasText: 'Spinning' })).toBeVisible()
  await page.goto(`/gym/clients/${client.id}`)
  await expect(page.getByRole('main')).toContainText(client.tickets[0]!.name)
  await expect(page.getByRole('main')).toContainText(client.user.name)
})

test('older records can be changed although they lack what was added later', async ({ page, service }) => {
  await lacks(page, /events\/templates\//, 'price_alternatives', 'event_repeaters')
  await lacks(page, /manager\/products\/all/, 'products', 'ingredients')
  await lacks(page, /manager\/clients\/\d+$/, 'pips', 'uuid', 'data')
  const client = service.gyms[0]!.clients.find(isInGym)!
  const dialog = page.getByRole('dialog')

  await signIn(page)
  await page.goto('/gym/events')
  const template = page.locator('.template-row', { hasText: 'Spinning' })
  await template.getByRole('button', { name: 'Set repeater' }).click()
  await expect(page.getByText('You have no repeaters set')).toBeVisible()
  await page.locator('.v-bottom-sheet').getByRole('button', { name: 'Close' }).click()
  await template.getByRole('button', { name: 'Action' }).click()
  await page.getByText('Update template').click()
  await expect(dialog.getByLabel('Title')).toHaveValue('Spinning')

  await page.goto('/gym/warehouse/products')
  const product = page.locator('.records-table tr', { hasText: 'Whey protein' })
  await product.getByRole('button', { name: 'Update' }).last().click()
  await expect(dialog.getByLabel('Title')).toHaveValue('Whey protein')

  await page.goto(`/gym/clients/${client.id}`)
  await expect(page.getByRole('main')).toContainText('No products')
  await expect(page.getByRole('button', { name: 'Change card' })).toBeVisible()
  await expect(page.getByRole('main').getByRole('button', { name: 'Manual check' })).toBeVisible()
})

test('a switch that is on looks on and takes one press, whether the service says 1, "1" or true', async ({
  page,
  service,
}) => {
  const template = events(service.gyms[0]!).find(({ name }) => name === 'Spinning')!
  Object.assign(template, { public: 1, hide_capacity: true })
  Object.assign(template.repeaters[0]!, { active: 1 })
  await signIn(page)
  await page.goto('/gym/events')
  const row = page.locator('.template-row', { hasText: 'Spinning' })
  await row.getByRole('button', { name: 'Set repeater' }).click()
  await expect(page.getByLabel('Active', { exact: true })).toBeChecked()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await row.getByRole('button', { name: 'Action' }).click()
  await page.getByText('Update template').click()
  await expect(page.getByLabel('Hide capacity')).toBeChecked()
  await page.getByLabel('Publish event').click()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(template).toMatchObject({ public: '0', hide_capacity: '1' })
})

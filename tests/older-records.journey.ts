import type { Page } from '@playwright/test'
import { reservations } from '../service/demo/reservations'
import { expect, signIn, test } from './journey'

/** Takes fields out of the records in an answer, as if they had been made before the service knew these fields. */
const lacks = (page: Page, path: RegExp, ...fields: string[]) =>
  page.route(path, async (route) => {
    const response = await route.fetch()
    const json = JSON.parse(await response.text(), (key, value) => (fields.includes(key) ? null : value))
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

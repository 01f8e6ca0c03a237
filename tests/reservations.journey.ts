import dayjs from 'dayjs'
import { nameOf } from '../service/slots'
import { reservations } from '../service/demo/reservations'
import { expect, signIn, test } from './journey'

test('the desk looks up a day of the squash court, and cancels a booking and one time of another', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const courtOn = (days: number) => {
    const day = dayjs().add(days, 'day').format('YYYY-MM-DD')
    return reservations(gym).filter(
      ({ reservable_id, signed_out_at, times }) =>
        reservable_id === 2 && !signed_out_at && times[0]!.time_from.startsWith(day),
    )
  }
  const list = page.locator('.day-reservations')
  const entryOf = (booking: Parameters<typeof nameOf>[1]) =>
    list.getByRole('listitem').filter({ hasText: nameOf(gym, booking) })

  await signIn(page, 'manager')
  await page.goto('/gym/reservations')
  await page.getByRole('button', { name: 'Next', exact: true }).click()
  await page.getByRole('tab', { name: 'Squash court' }).click()
  const [tomorrows] = courtOn(1)
  await expect(entryOf(tomorrows!)).toContainText('18:00 - 19:00')
  await page.reload()
  await expect(entryOf(tomorrows!)).toBeVisible()
  await expect(page.getByRole('tab', { name: 'Squash court' })).toHaveAttribute('aria-selected', 'true')

  await page.goto('/gym/reservations?reservable=2')
  const [first, second] = courtOn(0)
  const confirm = page.getByRole('dialog').getByRole('button', { name: 'Confirm' })
  await entryOf(first!).getByRole('button', { name: 'Remove time' }).first().click()
  await confirm.click()
  await expect(entryOf(first!)).not.toContainText('10:00 - 11:00')
  await expect(entryOf(first!)).toContainText('11:00 - 12:00')
  expect(first!.times).toHaveLength(1)

  await entryOf(second!).getByRole('button', { name: 'Sign out' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click()
  await expect(confirm).toHaveCount(0)
  expect(second!.signed_out_at).toBe(null)
  await entryOf(second!).getByRole('button', { name: 'Sign out' }).click()
  await confirm.click()
  await expect(entryOf(second!)).toContainText('Signed out')
  expect(second!.signed_out_at).not.toBe(null)

  await page.getByRole('link', { name: 'Clients', exact: true }).first().click()
  await expect(page).toHaveURL(/\/gym\/clients$/)
})

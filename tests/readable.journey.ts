import type { Locator } from '@playwright/test'
import { day } from '../service/time'
import { cutIn } from './cut'
import { expect, signIn, test } from './journey'
import { openAppointments, showMonth } from './months'

/** Whether something is on the screen, and nothing lies over it. */
const isInSight = (place: Locator) =>
  place.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(left + width / 2, top + height / 2))
  })

for (const [width, height] of [
  [1280, 800],
  [1366, 768],
  [390, 844],
] as const)
  test(`what reception reads and presses is whole at ${width} × ${height}`, async ({ page, service }) => {
    test.slow()
    const member = service.gyms[0]!.clients.find(({ tickets }) => tickets.length)!
    member.user.name = 'Žofia Krátka'
    Object.assign(member.tickets[0]!, { type: 'credit', credit: 5, expires_at: null, activates_at: null })
    const expectWhole = async (screen: string) => expect.soft(await cutIn(page), screen).toEqual([])
    const classes = page.locator('.event-tile')

    await page.setViewportSize({ width, height })
    await signIn(page)
    await page.goto('/gym/events')
    await showMonth(page, day(1))
    await expect(classes).not.toHaveCount(0)
    await page.locator('.events-page-panels').getByRole('button', { name: 'Show more' }).click()
    await expectWhole('the month, with all templates')

    await page.evaluate(() => localStorage.setItem('auth.events-defaultCalendarType', '"week"'))
    await page.goto('/gym/events')
    await expect(classes).not.toHaveCount(0)
    await expectWhole('the week')
    await openAppointments(page)
    await expect(classes).not.toHaveCount(0)
    await expectWhole('the appointments')

    await page.goto(`/gym/reservations?reservable=2&date=${day(1)}`)
    await page.getByRole('button', { name: '09:00 - ' }).click()
    const client = page.getByRole('combobox', { name: 'Client' })
    await client.click()
    await page.keyboard.type('kratk', { delay: 60 })
    await page.getByRole('option', { name: member.user.name }).click()
    const warning = page.getByText('There is not enough credit')
    await expect(warning).toBeVisible()
    // Most people scroll only as far as they have to.
    await client.evaluate((field) => scrollBy(0, field.getBoundingClientRect().bottom - innerHeight + 190))
    for (const place of [client, page.locator('.v-select').filter({ hasText: 'Membership' }), warning])
      expect.soft(await isInSight(place), `${place} is in sight`).toBe(true)
    await expectWhole('a reservation')

    await page.goto('/gym/warehouse/stocktakings')
    await page.getByRole('button', { name: 'Create a stocktaking' }).click()
    await page.getByRole('button', { name: 'Start stocktaking', exact: true }).click()
    await expect(page.locator('.counting tbody tr')).not.toHaveCount(0)
    await expectWhole('a stocktaking')
    await page.goto('/gym/employees')
    await expect(page.getByText('manager@kavoro.example')).toBeVisible()
    await expectWhole('the accounts of the staff')
    await page.goto('/gym/stats/sales')
    await expect(page.getByText(/^1 - \d+ of/)).toBeVisible()
    await expectWhole('the sales')
  })

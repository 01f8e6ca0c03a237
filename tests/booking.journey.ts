import type { Page } from '@playwright/test'
import { reservations } from '../service/demo/reservations'
import { day } from '../service/time'
import { expect, signIn, test } from './journey'

const SQUASH = 2
const tomorrow = day(1)

async function openSquash(page: Page) {
  await signIn(page, 'manager')
  await page.goto(`/gym/reservations?reservable=${SQUASH}&date=${tomorrow}`)
}
const slotAt = (page: Page, time: string) => page.getByRole('button', { name: `${time} - ` })

const visitor = (page: Page) => page.getByRole('textbox', { name: 'Name *' })
async function nameVisitor(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Unregistered clients' }).click()
  await expect(visitor(page)).toBeFocused()
  await page.keyboard.type(name, { delay: 60 })
}

test('somebody on the phone gets three hours for a member and one for a visitor', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const member = gym.clients.find(({ tickets }) => tickets.length)!
  member.user.name = 'Žofia Krátka'
  Object.assign(member.tickets[0]!, { type: 'credit', credit: 50, expires_at: null, activates_at: null })

  await openSquash(page)
  for (const time of ['09:00', '10:00', '14:00']) await slotAt(page, time).click()
  await page.getByRole('combobox', { name: 'Client' }).click()
  await page.keyboard.type('kratk', { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(page.getByText('Total: 36.00 €')).toBeInViewport()
  await page.getByRole('button', { name: 'Confirm reservation' }).click()
  await expect(slotAt(page, '14:00')).toContainText('Žofia Krátka')
  expect(member.tickets[0]!.credit).toBe(14)

  await nameVisitor(page, 'Oto Weiss')
  await page.getByRole('tab', { name: 'Infrared sauna' }).click()
  await page.getByRole('tab', { name: 'Squash court' }).click()
  await slotAt(page, '15:00').click()
  await expect(visitor(page)).toHaveValue('Oto Weiss')
  await visitor(page).press('Enter')
  await expect(slotAt(page, '15:00')).toContainText('Oto Weiss')
  await expect(page.getByText('Choose times')).toBeInViewport()

  const made = reservations(gym).slice(-2)
  expect(made.map(({ client_id, ticket_id, times }) => [client_id, ticket_id, times.length])).toEqual([
    [member.id, member.tickets[0]!.id, 3],
    [null, null, 1],
  ])
})

test('of two desks that book the same hour the second is told so, and keeps what was typed', async ({
  page,
  browser,
  service,
}) => {
  const other = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  const desks = [
    [page, 'Ann'],
    [other, 'Ben'],
  ] as const
  for (const [desk, name] of desks) {
    await openSquash(desk)
    await slotAt(desk, '16:00').click()
    await nameVisitor(desk, name)
  }
  await page.keyboard.press('Enter')
  await expect(slotAt(page, '16:00')).toContainText('Ann')

  await other.keyboard.press('Enter')
  await expect(other.getByText('16:00 has just been booked by somebody else')).toBeVisible()
  await expect(visitor(other)).toHaveValue('Ben')
  await expect(slotAt(other, '16:00')).toContainText('Ann')
  await expect(slotAt(other, '16:00')).toHaveAttribute('aria-pressed', 'false')

  await slotAt(other, '17:00').click()
  await other.getByRole('button', { name: 'Confirm reservation' }).click()
  await expect(slotAt(other, '17:00')).toContainText('Ben')
  await expect(slotAt(other, '16:00')).toContainText('Ann')
})

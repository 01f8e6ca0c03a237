import type { Page } from '@playwright/test'
import type { Service } from '../service/server'
import { expect, holdBack, signIn, test } from './journey'
import { openClass } from './months'

/** People who work quickly press where they know a button to be, while it still appears. */
test.use({ opening: 30_000 })
const atOnce = { force: true }

const dialog = (page: Page) => page.getByRole('dialog')
const option = (page: Page, name: string) => page.getByRole('option', { name, exact: true })

const presses: [what: string, press: (page: Page, service: Service) => Promise<unknown>][] = [
  [
    'the choice of a setting',
    async (page) => {
      const value = (text: string) => page.locator('.v-select').getByText(text, { exact: true })
      await page.goto('/gym/administration/settings')
      await value('3 h').click()
      await option(page, '4 h').click(atOnce)
      await expect(value('4 h')).toBeVisible()
    },
  ],
  [
    "the choice of a product's category",
    async (page) => {
      await page.goto('/gym/warehouse/products')
      await page.getByRole('button', { name: 'Add a product' }).click()
      await dialog(page).locator('.v-field', { hasText: 'Category' }).click(atOnce)
      await option(page, 'Snacks').click(atOnce)
      await expect(dialog(page).getByRole('combobox', { name: 'Category' })).toHaveValue('Snacks')
    },
  ],
  [
    'the answer to a question',
    async (page, { requests }) => {
      await page.goto('/gym/warehouse/suppliers')
      await page.getByRole('button', { name: 'Delete' }).first().click()
      await dialog(page).getByRole('button', { name: 'Confirm removal' }).click(atOnce)
      await expect.poll(() => requests.filter(({ method }) => method === 'DELETE')).toHaveLength(1)
    },
  ],
  [
    'the change of a balance',
    async (page, { gyms }) => {
      const client = gyms[0]!.clients.find(({ tickets }) => tickets.length === 1 && tickets[0]!.type === 'period')!
      const ticket = client.tickets[0]!
      const days = Number(ticket.credit)
      await page.goto(`/gym/clients/${client.id}`)
      await page.getByRole('button', { name: 'Edit balance' }).click()
      await dialog(page).getByRole('button', { name: 'Add' }).click(atOnce)
      const number = dialog(page).getByLabel('Number of days')
      await number.dblclick(atOnce)
      await page.keyboard.type('12')
      await expect(number).toHaveValue('12')
      await number.click(atOnce)
      await page.keyboard.type('4')
      await dialog(page).getByRole('button', { name: 'Save' }).click(atOnce)
      await expect.poll(() => Number(ticket.credit)).toBe(days + 4)
    },
  ],
  [
    'the presence of a participant',
    async (page, service) => {
      const person = page.locator('.participants-list > li').nth(2)
      await page.goto('/gym/events')
      await openClass(page, service, 'Spinning')
      await person.getByRole('button', { name: 'Present' }).click(atOnce)
      await expect(person.getByRole('button', { name: 'Absent' })).toBeVisible()
    },
  ],
]
for (const [what, press] of presses)
  test(`${what} counts as soon as people can see it`, async ({ page, service }) => {
    await signIn(page)
    await press(page, service)
  })

for (const delay of [0, 150, 400, 900])
  test(`products that are pressed as soon as they can be seen are on the bill: after ${delay} ms`, async ({
    page,
    service,
  }) => {
    const [gym] = service.gyms
    await signIn(page)
    await page.goto(`/gym/clients/${gym!.clients[1]!.id}`)
    const path = '**/clients/*/products/list'
    const answer = await holdBack(page, path)
    const [request, response] = [page.waitForRequest(path), page.waitForResponse(path)]
    await page.getByRole('main').getByRole('button', { name: 'Issue a one-time bill' }).click()
    await request
    setTimeout(answer, delay)
    const products = page.locator('.product-chip')
    await products.nth(1).waitFor()
    const names = await products.locator('strong').allInnerTexts()
    await (await response).finished() // nobody presses faster
    for (const index of [0, 1]) await products.nth(index).click(atOnce)
    await dialog(page).getByRole('button', { name: 'Save', exact: true }).click(atOnce)
    await expect(dialog(page)).toHaveCount(0)
    expect(gym!.orders[0]!.items.map(({ name }) => name)).toEqual(expect.arrayContaining(names.slice(0, 2)))
  })

test('the discount of an earned reward can be typed as soon as the membership is charged again', async ({
  page,
  service,
}) => {
  const member = service.gyms[0]!.clients.find(({ id, tickets }) => id % 10 === 1 && tickets.length === 1)!
  await signIn(page)
  await page.goto(`/gym/clients/${member.id}`)
  await page.locator('main .v-alert', { hasText: 'entitled' }).waitFor()
  await holdBack(page, '**/ticket-rewards')
  await page.locator('.tickets-card').getByRole('button', { name: 'Charge', exact: true }).click()
  const discount = dialog(page).getByLabel('Discount')
  await discount.click(atOnce)
  await page.keyboard.type('12')
  await expect(discount).toHaveValue('12')
  await expect(dialog(page).locator('.v-alert', { hasText: 'entitled' })).toBeVisible()
})

test.describe('with sheets that have soon opened', () => {
  test.use({ opening: 500 })
  test('a member is found for a class also by whoever pressed while its sheet still appeared', async ({
    page,
    service,
  }) => {
    await signIn(page)
    await page.goto('/gym/events')
    await openClass(page, service, 'Spinning')
    await page.getByRole('button', { name: 'Sign in participant' }).click(atOnce)
    await expect(page.locator('.v-bottom-sheet [class*="-enter-active"]')).toHaveCount(0)
    await page.keyboard.type('Carter')
    await expect(page.getByRole('option').first()).toBeVisible()
  })
})

import type { Browser, Page } from '@playwright/test'
import { arrears } from '../service/demo/arrears'
import { reservables } from '../service/demo/bookables'
import { instalments } from '../service/instalments'
import type { Service } from '../service/server'
import { now } from '../service/time'
import { expect, signIn, test } from './journey'

/** Another desk of the same gym, with a session of its own. */
async function secondDesk(browser: Browser, service: Service) {
  const page = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  await signIn(page, 'manager')
  return page
}
const dialog = (page: Page) => page.getByRole('dialog')
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save', exact: true }).click()
const notice = (page: Page) => page.locator('.v-snackbar__content')

test('two desks want to take one instalment: it is paid once', async ({ page, browser, service }) => {
  const gym = service.gyms[0]!
  const { client_id, identifier } = instalments(gym).find(({ paid_at }) => !paid_at)!
  const sold = gym.orders.length
  await signIn(page)
  const desks = [page, await secondDesk(browser, service)]
  for (const desk of desks) {
    await desk.goto(`/gym/clients/${client_id}/membership-payments`)
    const row = desk.getByRole('row').filter({ hasText: identifier })
    await row.getByRole('button', { name: 'Add payment' }).click()
    await expect(dialog(desk).locator('.sale-line')).toHaveCount(1)
  }
  await save(desks[0]!)
  await expect(dialog(desks[0]!)).toHaveCount(0)
  await save(desks[1]!)
  await expect(notice(desks[1]!)).toContainText('paid in the meantime')
  await expect(dialog(desks[1]!).locator('.sale-line')).toHaveCount(0)
  expect(gym.orders).toHaveLength(sold + 1)
})

test('two desks close the bill of one visit: it is paid once', async ({ page, browser, service }) => {
  const gym = service.gyms[0]!
  const sold = gym.orders.length
  await signIn(page)
  const desks = [page, await secondDesk(browser, service)] as const
  for (const desk of desks) {
    await desk.goto('/gym/warehouse/opened-receipts')
    const visits = desk.locator('.open-accounts > :first-child .account-row')
    await visits.getByRole('button', { name: 'Close the bill' }).first().click()
    await expect(dialog(desk).getByRole('listitem').first()).toBeVisible()
  }
  await save(desks[0])
  await expect(dialog(desks[0])).toHaveCount(0)
  await save(desks[1])
  await expect(notice(desks[1])).toContainText('changed in the meantime')
  await expect(dialog(desks[1]).getByRole('button', { name: 'Save', exact: true })).toBeDisabled()
  expect(gym.orders).toHaveLength(sold + 1)
})

test('what a member owes is settled as it is now, and once', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets }) => tickets.length === 1)!
  const ticket = Object.assign(client.tickets[0]!, { type: 'credit', credit: -12.5, full_credit: 50 })
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  const ask = () => page.getByRole('button', { name: 'Settle arrears' }).click()
  const confirm = () => dialog(page).getByRole('button', { name: 'Confirm', exact: true }).click()
  await ask()
  await expect(dialog(page)).toContainText('12.5')
  ticket.credit = -20 // a coffee at the bar
  await confirm()
  await expect(notice(page)).toContainText('confirm again: Arrears -20.00 €')
  await expect(dialog(page)).toHaveCount(0)
  await ask()
  await expect(dialog(page)).toContainText('in the amount of 20')
  expect(ticket.credit).toBe(-20)

  ticket.credit = 0 // another desk was faster
  await confirm()
  await expect(notice(page)).toContainText('confirm again: Remaining 0.00 €')
  await expect(dialog(page)).toHaveCount(0)
})

test('a membership that another desk has just charged is not deleted as one that has run out', async ({
  page,
  service,
}) => {
  const client = service.gyms[0]!.clients.find(({ tickets }) => tickets.length === 1)!
  const ticket = Object.assign(client.tickets[0]!, { type: 'enters', credit: 0, full_credit: 45, cost: 4.5 })
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  const ask = () => page.getByRole('region', { name: ticket.name }).getByRole('button', { name: 'Delete' }).click()
  const confirm = async () => {
    await dialog(page).getByRole('button', { name: 'Confirm removal' }).click()
    await expect(dialog(page)).toHaveCount(0)
  }
  await ask()
  await expect(dialog(page)).toBeVisible()
  ticket.credit = 45
  await confirm()
  await expect(notice(page)).toContainText('confirm again: Remaining 10')
  expect(client.tickets).toEqual([ticket])
  await ask()
  await confirm()
  expect(client.tickets).toEqual([])
})

test('whoever takes money for a debt that another desk has marked as paid is told so', async ({ page, service }) => {
  const debt = arrears(service.gyms[0]!).find(({ paid_at }) => !paid_at)!
  await signIn(page)
  await page.goto(`/gym/clients/${debt.client_id}?navigation=arrears`)
  const paid = page.getByRole('row', { name: debt.title }).getByRole('checkbox')
  await expect(paid).not.toBeChecked()
  debt.paid_at = now()
  await paid.click()
  await expect(notice(page)).toContainText('paid in the meantime')
})

test('a desk that is open since the morning sells at the price of now, once somebody has seen it', async ({
  page,
  browser,
  service,
}) => {
  await signIn(page)
  const desk = await secondDesk(browser, service)
  await page.goto('/gym/warehouse/products')
  await page.getByRole('row', { name: 'Gym gloves' }).click()
  await dialog(page).getByLabel('Price with VAT *', { exact: true }).fill('17,50')
  await save(page)
  await expect(dialog(page)).toHaveCount(0)

  await desk.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await dialog(desk).getByLabel('Add a product').fill('gloves')
  await desk.keyboard.press('Enter')
  await expect(dialog(desk).locator('.sale-total')).toContainText('14.90 €')
  const sold = service.gyms[0]!.orders.length
  await save(desk)
  await expect(notice(desk)).toContainText('This has changed in the meantime')
  await expect(dialog(desk).locator('.sale-total')).toContainText('17.50 €')
  expect(service.gyms[0]!.orders).toHaveLength(sold)

  await save(desk)
  await expect(dialog(desk)).toHaveCount(0)
  expect(service.gyms[0]!.orders[0]).toMatchObject({ total_price_discounted: 17.5 })
})

for (const { what, address, opener = undefined, name, key = 'price' } of [
  { what: 'a product', address: '/gym/warehouse/products', name: 'Gym gloves' },
  { what: 'a membership', address: '/gym/tickets', name: 'Monthly membership' },
  {
    what: 'a court',
    address: '/gym/reservations?reservable=2',
    opener: 'Update',
    name: 'Squash court',
    key: 'price_for_time_period_multiplier',
  },
])
  test(`whoever renames ${what} leaves alone the price that a colleague sets meanwhile`, async ({ page, service }) => {
    const gym = service.gyms[0]!
    const record = [...gym.products, ...gym.templates, ...reservables(gym)].find((one) => one.name === name)!
    await signIn(page)
    await page.goto(address)
    const main = page.getByRole('main')
    await (opener ? main.getByRole('button', { name: opener, exact: true }) : main.getByRole('row', { name }))
      .first()
      .click()
    await dialog(page).getByLabel('Title').first().fill(`${name} XL`)
    await page.waitForLoadState('networkidle') // the dialog shows what the service has now
    Object.assign(record, { [key]: 17.5 })
    await save(page)
    await expect(dialog(page)).toHaveCount(0)
    expect(record).toMatchObject({ name: `${name} XL`, [key]: 17.5 })
  })

test('two desks edit one member: each changes what was typed there, and nothing else', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ user }) => user.phone)!
  const [former, theirs, mine] = gym.categories
  client.categories = [former!]
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Edit profile' }).first().click()
  await expect(dialog(page).getByLabel('Note', { exact: true })).toBeVisible()
  client.note = 'Allergic to nuts'
  client.user.phone = '+421920999888'
  client.categories = [theirs!]
  await dialog(page).locator('.v-select', { hasText: 'Categories' }).locator('.v-field').click()
  await page.getByRole('option', { name: mine!.name }).click()
  await page.keyboard.press('Escape')
  await dialog(page).getByRole('textbox', { name: 'Name and surname' }).fill('Jana Nová')
  await page.keyboard.press('Enter')
  await expect(dialog(page)).toHaveCount(0)
  expect(client).toMatchObject({ note: 'Allergic to nuts', user: { name: 'Jana Nová', phone: '+421920999888' } })
  expect(client.categories.map(({ name }) => name)).toEqual([theirs!.name, mine!.name])
})

test("whoever adds a note to a client's company leaves alone the VAT number that another desk corrects", async ({
  page,
  service,
}) => {
  const client = service.gyms[0]!.clients.find(({ company }) => company)!
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.locator('.information-row', { hasText: 'Company details' }).getByRole('button').click()
  await dialog(page).getByLabel('Note').fill('Bills by post')
  await page.waitForLoadState('networkidle')
  Object.assign(client.company!, { vat_id: 'SK2000000003' })
  await dialog(page).getByRole('button', { name: 'Update' }).click()
  await expect(dialog(page)).toHaveCount(0)
  expect(client.company).toMatchObject({ note: 'Bills by post', vat_id: 'SK2000000003' })
})

test('whoever sells from a credit that was spent meanwhile is told so before the sale', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find(({ tickets }) => tickets.length === 1)!
  const ticket = Object.assign(client.tickets[0]!, { type: 'credit', credit: 20, full_credit: 50, expires_at: null })
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('main').getByRole('button', { name: 'Issue a one-time bill' }).first().click()
  await dialog(page).getByLabel('Add a product').fill('gloves')
  await page.keyboard.press('Enter')
  await expect(dialog(page).locator('.sale-line')).toHaveCount(1)
  await dialog(page).locator('.v-select').first().click()
  await page.getByRole('option', { name: ticket.name }).click()
  ticket.credit = 2
  await save(page)
  await expect(notice(page)).toContainText('does not have enough credit')
  expect(ticket.credit).toBe(2)
  await save(page)
  await expect(dialog(page)).toHaveCount(0)
  expect(ticket.credit).toBeCloseTo(-12.9)
})

test('the list shows the membership that another desk has just sold, so that nobody sells it again', async ({
  page,
  service,
}) => {
  const client = service.gyms[0]!.clients.find(({ tickets }) => tickets.length === 1)!
  await signIn(page)
  await page.goto('/gym/clients')
  const row = page.getByRole('row').filter({ hasText: client.user.email! })
  await expect(row).toBeVisible()
  await page.waitForLoadState('networkidle')
  client.tickets.push({ ...client.tickets[0]!, id: 987654, name: 'Sold at the bar' })
  await row.locator('.client-tickets').click()
  await expect(page.locator('.v-menu').getByRole('region', { name: 'Sold at the bar' })).toBeVisible()
})

test('whoever opens the text of e-mails to all visitors goes on from what a colleague wrote', async ({
  page,
  context,
}) => {
  await signIn(page)
  const desk = await context.newPage()
  const open = async (at: Page) => {
    await at.getByRole('main').getByRole('button', { name: 'Settings', exact: true }).click()
    await at.getByText('Set custom email text').click()
    await expect(dialog(at).getByRole('textbox')).toBeFocused()
  }
  for (const at of [page, desk]) await at.goto('/gym/reservations')
  await expect(page.getByRole('main').getByRole('button', { name: 'Settings', exact: true })).toBeVisible()
  await open(desk)
  await desk.keyboard.type('Bring a towel', { delay: 60 })
  await save(desk)
  await expect(dialog(desk)).toHaveCount(0)
  await open(page)
  await expect(dialog(page).getByRole('textbox')).toHaveText('Bring a towel')
})

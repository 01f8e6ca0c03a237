import { isPaused } from '../service/memberships'
import { membershipSales } from '../service/till'
import { day } from '../service/time'
import { expect, holdBack, signIn, test } from './journey'

test('a pass is charged with a discount, paused, resumed, corrected and deleted', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets, categories }) => !tickets.length && !categories.length)!
  const dialog = page.getByRole('dialog')
  const entry = page.getByRole('region', { name: 'Monthly membership' })

  await signIn(page, 'manager')
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Add membership' }).last().click()
  await page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
  const sell = dialog.getByRole('button', { name: 'Charge membership', exact: true })
  await dialog.getByLabel('Discount').fill('12,5')
  await expect(sell, 'discounts are whole percents').toBeDisabled()
  await dialog.getByLabel('Discount').fill('12')
  await sell.click()
  await expect(entry.getByText('Active', { exact: true })).toBeVisible()
  await expect(entry).toContainText('in 29 days')
  expect(membershipSales(gym)[0]).toMatchObject({ client_id: client.id, price: 39, discount: 12 })

  await entry.getByRole('button', { name: 'Suspend membership' }).click()
  await page.getByRole('button', { name: /^Suspend membership until/ }).click()
  await expect(entry).toContainText('Suspended until')
  const ticket = client.tickets[0]!
  expect(isPaused(ticket)).toBe(true)
  await entry.getByRole('button', { name: 'Activate membership' }).click()
  await page.locator('.v-menu button', { hasText: 'Activate membership' }).click()
  await expect(entry).not.toContainText('Suspended until')

  await entry.getByRole('button', { name: 'Edit balance' }).click()
  await dialog.getByLabel('Number of days').fill('10')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(entry).toContainText('in 19 days')
  await entry.getByRole('button', { name: 'Edit balance' }).click()
  await dialog.getByRole('button', { name: 'Add', exact: true }).click()
  await dialog.getByLabel('Number of days').fill('11')
  await expect(dialog.getByRole('button', { name: 'Save' })).toBeDisabled()
  await dialog.getByLabel('Number of days').fill('3')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(entry).toContainText('in 22 days')
  // Saving the days as they are doesn't shorten the membership.
  await entry.getByRole('button', { name: 'Edit balance' }).click()
  await dialog.getByRole('tab', { name: 'Edit expiration' }).click()
  await expect(dialog.getByLabel('Expires in')).toHaveValue('23')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(dialog).toBeHidden()
  expect(ticket).toMatchObject({ credit: 23, expires_at: day(22) })

  await entry.getByRole('button', { name: 'Delete' }).click()
  await dialog.getByLabel('Record as a negative revenue').check()
  await dialog.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(page.getByText('The client has no active membership')).toBeVisible()
  const [refund, sale, ...others] = membershipSales(gym).filter(({ client_id }) => client_id === client.id)
  expect([refund!.discounted_price, others]).toEqual([-sale!.discounted_price, []])
})

test('a membership in instalments leads to the first payment, and the next one is moved and changed', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets }) => !tickets.length)!
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await page.goto('/gym/clients')
  const row = page.getByRole('row', { name: client.user.name })
  await row.getByRole('button', { name: 'No membership' }).click()
  await page.getByRole('button', { name: 'Add membership' }).last().click()
  await page.getByRole('option', { name: 'Annual membership', exact: true }).click()
  await dialog.getByRole('button', { name: 'Charge membership', exact: true }).click()

  await expect(page).toHaveURL(`/gym/clients/${client.id}/membership-payments`)
  await expect(dialog.getByText('29.08', { exact: false }).first()).toBeVisible()
  await dialog.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('row').filter({ hasText: 'Paid' })).toHaveCount(1)

  const instalments = page.getByRole('row').filter({ hasText: 'Created' })
  const next = instalments.last()
  await next.getByRole('button', { name: 'Update: 29.08' }).click()
  const amount = page.getByLabel('Amount')
  await amount.fill('1174,50')
  expect(await amount.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth), 'digits cut off').toBe(0)
  await amount.fill('30,5')
  await page.keyboard.press('Enter')
  await expect(next).toContainText('30.5')

  await next.getByRole('button', { name: /^Update: \d{4}-/ }).click()
  await page.locator('.v-date-picker-month__day', { hasText: /^15$/ }).click()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(next).toContainText(/^15\./)
})

test('on a slow line, a debt is settled, its membership charged and deleted: nobody else has changed anything', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets }) => tickets.length === 1)!
  const template = gym.templates.find(({ name }) => name === 'Ten-entry pass')!
  const debt = { type: 'credit', credit: -12, full_credit: 50, expires_at: null, base_ticket_id: template.id } as const
  Object.assign(client.tickets[0]!, debt)
  const dialog = page.getByRole('dialog')
  const entry = page.locator('.tickets-card .ticket')
  const press = (name: string) => entry.getByRole('button', { name, exact: true }).click()
  /** Confirms a change. The client then loads again until the returned function is called. */
  async function confirm(name: string, path: string) {
    const answer = await holdBack(page, path)
    const isSent = page.waitForRequest(path)
    await dialog.getByRole('button', { name, exact: true }).click()
    await isSent
    const load = await holdBack(page, `**/clients/${client.id}`)
    answer()
    await expect(dialog).toHaveCount(0)
    return load
  }
  const sales = membershipSales(gym).length
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await press('Settle arrears')
  const loadSettled = await confirm('Confirm', '**/handle-arrear')
  await press('Charge')
  loadSettled()
  const loadCharged = await confirm('Charge membership', '**/tickets/*/charge')
  expect(membershipSales(gym)).toHaveLength(sales + 2)

  const tellPayments = await holdBack(page, '**/tickets/auto-renew')
  await press('Delete')
  loadCharged()
  await expect(entry).toContainText('Ten-entry pass')
  tellPayments()
  await dialog.getByRole('button', { name: 'Confirm removal' }).click()
  await expect.poll(() => client.tickets).toEqual([])
})

import { statsOf } from '../service/client-statistics'
import { daysOf, type RangeName } from '../src/stats/dateRanges'
import { expect, holdBack, signIn, test } from './journey'

test('figures stand only under their own period, in whatever order the answers come', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const signInsOf = (client: (typeof gym.clients)[number], range: RangeName) =>
    statsOf(gym, client, ...daysOf(range)).text_stats.total_event_sign_ins
  const client = gym.clients.find((one) => signInsOf(one, 'this-month') !== signInsOf(one, 'last-month'))!

  await signIn(page)
  await page.goto(`/gym/clients/${client.id}?navigation=stats`)
  const row = page.locator('.figure-row', { hasText: 'Total participants signed in to events' })
  const signIns = row.locator('strong').last()
  const choose = async (range: string) => {
    await page.getByRole('combobox').filter({ hasText: /month/ }).click()
    await page.getByRole('option', { name: range, exact: true }).click()
  }
  const thisMonth = String(signInsOf(client, 'this-month'))
  await expect(signIns).toHaveText(thisMonth)

  const [lastMonth] = daysOf('last-month')
  const release = await holdBack(page, '**/stats', (body) => body.includes(lastMonth))
  await choose('Last month')
  await expect(signIns).toBeHidden()
  await choose('This month')
  await expect(signIns).toHaveText(thisMonth)

  const late = page.waitForResponse((answer) => Boolean(answer.request().postData()?.includes(lastMonth)))
  release()
  await (await late).finished()
  await page.getByRole('tab', { name: 'Sales' }).click()
  await page.getByRole('tab', { name: 'Statistics - Events' }).click()
  await expect(signIns).toHaveText(thisMonth)
})

test('the timeline brings its next entries, marks them for printing and takes a payment', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients[1]!
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('tab', { name: 'Activity' }).click()

  const entries = page.locator('.activity')
  await expect(entries.nth(9)).toBeVisible()
  await entries.last().scrollIntoViewIfNeeded()
  await expect(entries.nth(20)).toBeAttached()

  await entries.nth(2).click()
  await expect(page.getByRole('button', { name: 'Print selected', pressed: true })).toHaveCount(1)
  await page.getByRole('button', { name: 'Uncheck all' }).click()
  await expect(page.getByRole('button', { name: 'Print loaded' })).toBeVisible()

  const arrear = entries.filter({ has: page.getByRole('button', { name: 'Mark as paid' }) }).first()
  const title = (await arrear.locator('strong').first().textContent())!
  await arrear.getByRole('button', { name: 'Mark as paid' }).click()
  await expect(entries.filter({ hasText: title }).getByText('Paid', { exact: true })).toBeVisible()
  await expect(page.getByRole('tab', { name: 'Arrears' }), 'the tab counts what is owed').toHaveText('Arrears')
  await page.reload()
  await expect(entries.filter({ hasText: title }).getByText('Paid', { exact: true })).toBeVisible()
})

test('moving to another client builds the page anew; a late answer about the first changes nothing', async ({
  page,
  service,
}) => {
  const [first, second] = service.gyms[0]!.clients.slice(1, 3)
  const heading = page.getByRole('heading', { level: 1 })
  await signIn(page)
  await page.goto(`/gym/clients/${first!.id}?navigation=overview`)
  await expect(heading).toHaveText(first!.user.name)

  const release = await holdBack(page, `**/clients/${first!.id}`)
  const late = page.waitForResponse(`**/api/v2/manager/clients/${first!.id}`)
  await page.getByRole('button', { name: 'Action' }).click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await page.getByPlaceholder(/Start typing the client name/).fill(second!.card_number!)
  await page.locator('.search-results .v-list-item', { hasText: second!.card_number! }).click()
  await expect(heading).toHaveText(second!.user.name)
  release()
  await (await late).finished()
  await page.getByRole('tab', { name: 'Attendance' }).click()
  await expect(heading).toHaveText(second!.user.name)
  await expect(page).toHaveURL(`/gym/clients/${second!.id}?navigation=visits`)
})

test('on a phone the tab that a link leads to is in sight, and an arrow leads to the others', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 800 })
  await signIn(page)
  await page.goto(`/gym/clients/${service.gyms[0]!.clients[1]!.id}?navigation=sales`)
  const tab = (name: string) => page.getByRole('tab', { name })
  await expect(tab('Sales')).toBeInViewport({ ratio: 1 })
  await page.locator('.page-tabs-arrow').first().click()
  await expect(tab('Sales')).not.toBeInViewport()
  await tab('Attendance').click()
  await expect(tab('Attendance')).toBeInViewport({ ratio: 1 })
})

test('the page of an unknown client leads back to the list, and an invalid id is never sent to the service', async ({
  page,
  service,
}) => {
  await signIn(page)
  for (const id of ['999999', '12abc']) {
    await page.goto('/gym/clients')
    await expect(page.locator('.clients-table tbody:not(.records-waiting) tr').first()).toBeVisible()
    await page.goto(`/gym/clients/${id}`)
    await expect(page).toHaveURL('/gym/clients')
  }
  expect(service.requests.some(({ path }) => path.includes('12abc'))).toBe(false)
})

test('a client who is opened in a short outage appears as soon as it is over', async ({ page, service }) => {
  const { id, user } = service.gyms[0]!.clients[1]!
  await signIn(page)
  await page.goto('/gym/clients')
  const restore = service.fail(`clients/${id}`, 503)
  await page.getByRole('link', { name: user.name }).first().click()
  await expect(page.getByRole('button', { name: 'Refresh', exact: true })).toBeVisible()
  await expect(page).toHaveURL(`/gym/clients/${id}`)
  restore()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(user.name)
})

test('an outage during a reload leaves the open client on the screen', async ({ page, service }) => {
  const { id, user } = service.gyms[0]!.clients[1]!
  await signIn(page)
  await page.goto(`/gym/clients/${id}`)
  const heading = page.getByRole('heading', { level: 1 })
  await expect(heading).toHaveText(user.name)

  service.fail(`clients/${id}`, 503)
  await page.getByRole('button', { name: 'Action' }).click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect(page.getByText('We are currently having a problem connecting').first()).toBeVisible()
  await expect(heading).toHaveText(user.name)
})

test('the notice of a discount doesn’t move the client’s data when somebody may be about to press them', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/clients')
  await page.evaluate(() => {
    const places = new Set<number>()
    Object.assign(window, { places })
    requestAnimationFrame(function look() {
      const card = document.querySelector('.client-column:first-child > .v-card')
      if (card && getComputedStyle(card).opacity !== '0') places.add(card.getBoundingClientRect().y)
      requestAnimationFrame(look)
    })
  })
  await page.getByRole('link', { name: 'Marek Polák' }).click()
  await page.getByText('The client is entitled to a discount').waitFor()
  await expect(page.locator('.client-column:first-child > .v-card')).toHaveCSS('opacity', '1')
  expect(await page.evaluate(() => (window as unknown as { places: Set<number> }).places.size)).toBe(1)
})

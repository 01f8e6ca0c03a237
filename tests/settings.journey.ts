import { expect, signIn, test } from './journey'

const PAGE = '/gym/administration/settings'

test('settings that are being changed survive reloads, and undo nothing that another tab has saved', async ({
  page,
  context,
  service,
}) => {
  const gym = service.gyms[0]!
  const notice = page.locator('.v-snackbar__content')
  await signIn(page)
  await page.goto(PAGE)
  await page.getByLabel('Block check-in with an inactive membership').check()
  await expect(page.getByLabel('Enable check-in without membership')).toBeDisabled()

  const other = await context.newPage()
  await other.goto(PAGE)
  await other.getByRole('button', { name: 'Warehousing', exact: true }).click()
  await other.getByLabel('Enable warehouse').uncheck()
  await other.getByRole('button', { name: 'Save all settings' }).click()
  await expect(other.getByRole('link', { name: 'Items', exact: true })).toBeHidden()

  // Whatever reloads the page leaves alone what is typed, in every card.
  await page.getByRole('tab', { name: 'Identity' }).click()
  const description = page.getByLabel('Description', { exact: true })
  await description.fill('Open day and night.')
  await page.getByRole('button', { name: 'Edit photos' }).click()
  const reload = page.waitForResponse('**/owner/settings')
  await page.getByRole('button', { name: 'Finish' }).click()
  await reload
  await expect(description).toHaveValue('Open day and night.')

  await page.getByRole('tab', { name: 'Settings' }).click()
  await page.getByRole('button', { name: 'Save all settings' }).click()
  await expect(notice).toContainText('Saved')
  expect(gym.settings).toMatchObject({ disable_empty_tickets: 1, enable_no_tickets: 0, warehouse: 0, events: 1 })

  // Only the page's own button takes back what isn't saved.
  await page.getByRole('tab', { name: 'Identity' }).click()
  await expect(description).toHaveValue('Open day and night.')
  await page.locator('.page-header-dial button').click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await page.getByRole('button', { name: 'Discard changes' }).click()
  await expect(description).toHaveValue('Free weights, classes and a sauna.')
})

test('the rules for refunds are saved only once they have been loaded', async ({ page, service }) => {
  const mend = service.fail('refund-rules', 404)
  await signIn(page)
  await page.goto(`${PAGE}?navigation=defaults`)
  const card = page.locator('.form-card').filter({ hasText: 'Set up a refund policy' })
  const save = card.getByRole('button', { name: 'Update your refund policy' })
  const retry = card.getByRole('button', { name: 'Refresh' })
  await expect(retry).toBeVisible()
  await expect(save).toBeHidden()

  mend()
  await retry.click()
  await card.getByRole('button', { name: 'Add a new rule' }).first().click()
  await card.getByLabel('Events, Refund (%)').last().fill('50')
  await card.locator('.v-select .v-field').last().click()
  await page.getByRole('option', { name: '30m' }).click()
  await save.click()
  await expect(page.locator('.v-snackbar__content')).toContainText('Saved')
  expect(service.requests.findLast(({ method }) => method === 'PUT')!.body).toEqual({
    refundable: 'ticket',
    refund_rules: [
      { type: 'event', refund_percentage: 100, deadline_minutes: null },
      { type: 'event', refund_percentage: 50, deadline_minutes: 30 },
    ],
  })
})

test('files are uploaded where they are used, and exports go also to an address that was not confirmed', async ({
  page,
}) => {
  await signIn(page)
  await page.goto(`${PAGE}?navigation=identity`)
  const picture = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64')
  await page
    .getByLabel('Upload a new logo')
    .first()
    .setInputFiles({ name: 'logo.gif', mimeType: 'image/gif', buffer: picture })
  await page.locator('.v-btn', { hasText: 'Upload a new logo' }).click()
  const logo = page.getByRole('img', { name: 'Logo', exact: true })
  await expect.poll(() => logo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1)
  await page.getByRole('button', { name: 'Remove logo' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(page.getByText('You have no tablet logo')).toBeVisible()

  await page.getByRole('tab', { name: 'Documents' }).click()
  await page.getByRole('button', { name: 'Choose when the document should be sent' }).click()
  await page.getByText('Document for booking a reservation').click()
  await page
    .getByLabel('Upload a new document')
    .first()
    .setInputFiles({ name: 'Map.txt', mimeType: 'text/plain', buffer: Buffer.from('Turn left.') })
  await page.getByRole('button', { name: 'Upload', exact: true }).click()
  const row = page.getByRole('row').filter({ hasText: 'Map.txt' })
  await expect(row).toContainText('Document for booking a reservation')
  await row.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm and delete' }).click()
  await expect(row).toBeHidden()

  await page.getByRole('tab', { name: 'Automatic exports' }).click()
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  const dialog = page.getByRole('dialog')
  await dialog.locator('.v-select', { hasText: 'Type' }).locator('.v-field').click()
  await page.getByRole('option', { name: 'Client attendance' }).click()
  await page.keyboard.press('Escape') // the list stays open for more
  await expect(dialog.getByRole('button', { name: 'Save' })).toBeDisabled() // nobody would get it
  await dialog.getByLabel('Emails *').fill('boss@ironvole.example, office@ironvole.example')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByRole('row').filter({ hasText: 'boss@ironvole.example' })).toContainText('Monthly')
})

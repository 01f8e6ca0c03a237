import { expect, gymName, holdBack, signIn, test } from './journey'
import { scan } from './scan'

test('Escape, "back" and a reload ask before they end a dialog in which something is typed', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  await page.getByRole('link', { name: 'Clients', exact: true }).click()
  await page.waitForURL('**/clients')
  const add = page.getByRole('button', { name: 'Add client', exact: true })
  await add.click()
  const name = page.getByRole('dialog').getByRole('textbox', { name: 'Name and surname' })
  const back = () => page.evaluate(() => history.back())
  await expect(name).toBeFocused()
  await back()
  await expect(name, 'nothing is typed').toBeHidden()

  await add.click()
  await name.fill('Jana Nová')
  const question = page.getByRole('dialog').filter({ hasText: 'would be lost' })
  /** After a press beside the dialog it takes a moment until the focus is there again. */
  const backAtOnce = () =>
    page.evaluate(() => {
      ;(document.activeElement as HTMLElement).blur()
      history.back()
    })
  for (const leave of [back, backAtOnce, () => page.keyboard.press('Escape')]) {
    await leave()
    await expect(question.getByRole('button', { name: 'Continue editing' })).toBeFocused()
    await page.keyboard.press('Escape')
    await expect(question).toBeHidden()
    await expect(page.locator('.v-dialog:focus-within'), 'the next key is for the dialog').toBeVisible()
    await page.evaluate(() => new Promise((noted) => setTimeout(noted))) // only then the kit knows which dialog is on top
  }
  const asked = page.waitForEvent('dialog')
  const reload = page.evaluate(() => location.reload())
  await (await asked).dismiss()
  await reload
  await expect(name).toHaveValue('Jana Nová')

  await back()
  await question.getByRole('button', { name: 'Discard changes' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page).toHaveURL(/\/clients/)
  await back()
  await expect(page).toHaveURL(/\/suppliers/)
})

test('whatever leads away from settings that are being changed asks once for all of them', async ({
  page,
  context,
}) => {
  await signIn(page)
  await page.locator('summary', { hasText: 'Settings' }).click()
  await page.getByRole('link', { name: 'Gym', exact: true }).click()
  await page.getByRole('tab', { name: 'Identity' }).click()
  const saturday = page.getByLabel('Saturday, Open from')
  await saturday.fill('09:00')
  await page.getByLabel('Description', { exact: true }).fill('Open day and night.')
  const leave = () => page.getByRole('link', { name: 'Memberships', exact: true }).click()
  const back = () => page.evaluate(() => history.back())
  const leaveInOutage = async () => {
    await context.setOffline(true)
    await leave()
  }
  const refresh = async () => {
    await page.locator('.page-header-dial button').first().click()
    await page.getByRole('button', { name: 'Refresh' }).click()
  }
  const signOut = async () => {
    await page.locator('.profile-name').click()
    await page.locator('.v-menu').getByText('Logout').click()
    await page.getByRole('button', { name: 'Yes' }).click()
  }
  const switchGym = async () => {
    await gymName(page).getByRole('button').click()
    await page.getByRole('dialog').getByRole('button', { name: 'Switch account' }).click()
  }
  for (const away of [leave, back, refresh, signOut, switchGym, leaveInOutage]) {
    await away()
    await expect(page.getByRole('button', { name: 'Continue editing' })).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(page).toHaveURL(/administration\/settings/)
    await expect(saturday).toHaveValue('09:00')
  }
  await context.setOffline(false)
  await leave()
  await page.getByRole('button', { name: 'Discard changes' }).click()
  await expect(page).toHaveURL(/tickets/)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('whoever saves settings and goes on at once is not asked about them', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/administration/settings?navigation=identity')
  const answer = await holdBack(page, /api/, (body) => body.includes('09:07'))
  await page.getByLabel('Saturday, Open from').fill('09:07')
  await page.locator('.form-card', { hasText: 'Opening hours' }).getByRole('button', { name: 'Update' }).click()
  await page.getByRole('link', { name: 'Memberships', exact: true }).click()
  answer()
  await expect(page).toHaveURL(/tickets/)
})

test('a note about a member is not lost by a click on another page', async ({ page }) => {
  await signIn(page, 'manager')
  await page.goto('/gym/clients/1001?navigation=notes')
  const note = page.getByLabel('Text', { exact: true }).last()
  await note.fill('Paid 20 € for March')
  await page.getByRole('link', { name: 'Memberships', exact: true }).click()
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await expect(note).toHaveValue('Paid 20 € for March')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.locator('.v-snackbar__content')).toContainText('created')
  await page.getByRole('link', { name: 'Memberships', exact: true }).click()
  await expect(page).toHaveURL(/tickets/)
})

test('a sale with products in it is not discarded by a single key', async ({ page }) => {
  await signIn(page)
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await expect(page.getByLabel('Add a product')).toBeFocused()
  await scan(page, '2000012340000')
  const lines = page.locator('.sale-line')
  await expect(lines).toHaveCount(2)
  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: 'Continue editing' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog')).toHaveCount(1)
  await expect(lines).toHaveCount(2)
})

for (const what of ['products', 'a membership'])
  test(`whoever is signed out while selling ${what} reads on the sign-in page that nothing was sold`, async ({
    page,
    service,
  }) => {
    const sales = service.gyms[0]!.orders.length
    await signIn(page)
    if (what === 'products') {
      await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
      await expect(page.getByLabel('Add a product')).toBeFocused()
      await scan(page, '2000012340000')
      await expect(page.locator('.sale-line')).toHaveCount(2)
    } else {
      await page.goto('/gym/clients/1001')
      await page.getByRole('button', { name: 'Add membership' }).last().click()
      await page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
    }
    const save = page.getByRole('dialog').getByRole('button', { name: /^(Save|Charge membership)$/ })
    await expect(save).toBeEnabled()
    // Not before the press: the page may still be loading something, and would sign out too early.
    await page.route(/products\/list|tickets\/sidebar/, (price) => {
      service.fail('', 401)
      return price.continue()
    })
    const told = expect(page.getByText('nothing was sold')).toBeVisible() // the message goes by itself after a while
    await save.click()
    await told
    await expect(page).toHaveURL('/login')
    expect(service.gyms[0]!.orders).toHaveLength(sales)
  })

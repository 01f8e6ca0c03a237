import { expect, gymName, signIn, test } from './journey'
import { scan } from './scan'

test('the owner of a new gym hires a receptionist, whose first member and first coffee appear in all records', async ({
  page,
  browser,
  service,
}) => {
  const gym = service.gyms[0]!
  gym.templates = gym.templates.filter(({ name }) => name === 'Ten-entry pass')
  Object.assign(gym, {
    products: [],
    lockerGroups: [],
    occupiedLockers: [],
    receipts: [],
    orders: [],
    cashMovements: [],
  })
  for (const client of gym.clients) client.beeps = []
  const dialog = page.getByRole('dialog')
  const save = dialog.getByRole('button', { name: 'Save', exact: true })
  const open = (name: string) => page.getByRole('link', { name, exact: true }).click()

  await signIn(page)
  await open('Add a new locker group')
  await page.getByRole('button', { name: 'Add a new locker group' }).first().click()
  await dialog.getByLabel('Title').fill('Changing rooms')
  await dialog.getByLabel('Men *', { exact: true }).fill('12')
  await dialog.getByLabel('Women *', { exact: true }).fill('8')
  await save.click()
  await expect(dialog).toHaveCount(0)

  await page.goto('/gym/administration/settings?navigation=identity')
  await page.getByLabel('Saturday, Open from').fill('09:00')
  const card = page.locator('.form-card', { has: page.getByLabel('Title') })
  await card.getByLabel('Title').fill('Iron Vole Centrum')
  await card.getByRole('button', { name: 'Update' }).click()
  await expect(gymName(page)).toHaveText('Iron Vole Centrum')
  await expect(page.getByLabel('Saturday, Open from')).toHaveValue('09:00')
  await page.locator('.form-card', { hasText: 'Opening hours' }).getByRole('button', { name: 'Update' }).click()

  await open('Employees')
  await page.getByRole('button', { name: 'Add a new user account' }).click()
  await dialog.locator('.v-select', { hasText: 'Type' }).click()
  await page.getByRole('option', { name: 'Manager' }).click()
  await dialog.getByLabel('Name *').fill('Ema Biela')
  await dialog.getByLabel('Email').fill('ema@kavoro.example')
  await dialog.getByLabel('Can manage the cash balance in the cash register').check()
  await save.click()
  await expect(page.getByRole('row', { name: 'Ema Biela' })).toBeVisible()
  const ema = service.people.at(-1)!

  const desk = await (await browser.newContext({ baseURL: service.url, locale: 'en-GB' })).newPage()
  await desk.goto('/login')
  await desk.getByLabel('Email', { exact: true }).fill(ema.email!)
  await desk.locator('input[type=password]').fill(ema.password)
  await desk.getByRole('button', { name: 'Log in', exact: true }).click()
  await expect(gymName(desk)).toHaveText('Iron Vole Centrum')
  await expect.poll(() => service.sockets.isListening(ema.id)).toBe(true)

  // The desk is open already when the first product comes.
  await open('Items')
  await page.getByRole('button', { name: 'Add a product' }).first().click()
  await dialog.getByLabel('Title').fill('Coffee')
  await dialog.getByLabel('Price with VAT *', { exact: true }).fill('1,80')
  await save.click()
  await expect(page.getByRole('row', { name: 'Coffee' })).toBeVisible()

  await scan(desk, '900100')
  const form = desk.getByRole('dialog')
  await form.getByRole('textbox', { name: 'Name and surname' }).fill('Ján Horák')
  await form.getByLabel('Charge membership').press('Enter')
  await desk.getByRole('option', { name: 'Ten-entry pass' }).click()
  await form.getByLabel('Count the current check-in').check()
  await form.getByRole('button', { name: 'Register the client' }).click()
  const visit = desk.locator('.beep').filter({ hasText: 'Ján Horák' })
  await expect(visit).toContainText('Changing rooms')

  await visit.getByRole('button', { name: 'Edit items' }).click()
  await form.getByLabel('Add a product').pressSequentially('cof')
  await desk.getByRole('option', { name: 'Coffee' }).click()
  await expect(form.locator('.sale-total')).toContainText('1.80 €')
  await form.getByRole('button', { name: 'Save', exact: true }).click()
  await desk.getByRole('button', { name: 'Close the bill' }).click()
  await expect(form).toContainText('Coffee')
  await form.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(form).toHaveCount(0)

  // The unknown card may have opened the registration on the owner's page as well, so the page is loaded anew.
  await page.goto('/gym/warehouse/cash-register')
  await expect(page.getByRole('main')).toContainText('46.80')
  await expect(page.getByRole('row', { name: 'Ema Biela' })).toHaveCount(2)
  await open('Charts')
  await page.getByRole('tab', { name: 'Employees' }).click()
  await expect(page.getByRole('row', { name: 'Ema Biela' })).toContainText(/45\.00\s€ \(1x\).*1\.80\s€ \(1x\)/)
})

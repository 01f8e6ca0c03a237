import { expect, holdBack, signIn, test } from './journey'
import { scan } from './scan'

test('a delivery is booked by unit and without VAT, and shows among the movements of the stock', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/warehouse/receipt-cards')
  await page.getByRole('button', { name: 'Add movement' }).click()
  const dialog = page.getByRole('dialog').first()
  await dialog.getByLabel('Invoice number').fill('F-77')
  await dialog.getByRole('combobox', { name: 'Supplier' }).fill('protein')
  await page.getByRole('option', { name: 'Hedgehog Protein' }).click()
  await dialog.locator('.v-select .v-field', { hasText: 'Price with VAT' }).last().click()
  await page.getByRole('option', { name: 'Price without VAT' }).click()

  // A product that nobody has sold yet is made on the way.
  await dialog.getByRole('button', { name: 'Create product' }).click()
  await page.getByLabel('Title *').fill('Oat milk')
  await page.getByLabel('Price with VAT *', { exact: true }).fill('2,50')
  await page.getByRole('button', { name: 'Save', exact: true }).last().click()
  await expect(page.getByRole('dialog')).toHaveCount(1)

  const search = dialog.getByRole('combobox', { name: 'Add a product' })
  await search.fill('oat')
  await page.getByRole('option', { name: 'Oat milk [0]' }).click()
  await search.fill('whey')
  await search.press('Enter')
  const line = (name: string) => dialog.locator('.records-table tr').filter({ hasText: name })
  await expect(line('Whey protein')).toBeVisible()
  await expect(page.getByRole('listbox')).toBeHidden()
  await search.press('Escape') // would have closed the list; now it asks, and what is typed must stay
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await line('Whey protein').getByLabel('Count').focus()
  await scan(page, '2000012340000') // mineral water
  await expect(line('Mineral water').getByLabel('Count')).toBeFocused()
  await line('Mineral water').getByRole('button', { name: 'Delete' }).click()
  await search.fill('ban')
  await search.press('Enter')
  await line('Banana').getByRole('button', { name: 'Delete' }).click()

  const whey = line('Whey protein')
  const price = whey.getByLabel('Purchase price (Unit quantity)')
  for (const [field, wrong, right] of [
    [price, '-5', '10'],
    [whey.getByLabel('Count'), '1e3', '3'],
  ] as const) {
    await field.fill(wrong)
    await page.getByRole('button', { name: 'Save', exact: true }).click()
    await expect(field).toBeFocused()
    await field.fill(right)
  }
  await page.keyboard.press('Enter')
  await expect(search, 'the next product follows').toBeFocused()
  await expect(whey).toContainText('(3 kg)')
  await whey.getByLabel('VAT %').fill('20')
  await whey.getByLabel('Purchase price (Total)').fill('30')
  await expect(whey.getByLabel('Purchase price (Unit quantity)')).toHaveValue('10.00')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByText('2 products')).toBeVisible()

  await page.goto('/gym/warehouse/supplies')
  await page.getByRole('textbox', { name: 'Search', exact: true }).fill('whey')
  await page.getByRole('tab', { name: 'Whey protein' }).click()
  await expect(page.locator('.records-table tbody tr').first()).toContainText(/3 \(3\sk?g\).*Manual transaction/)
  expect(service.gyms[0]!.products.find(({ name }) => name === 'Oat milk')?.sum).toBe(1)
})

test('a piece that is scanned while a delivery is being saved belongs to the next one', async ({ page, service }) => {
  const water = service.gyms[0]!.products.find(({ name }) => name.startsWith('Mineral water'))!
  const stock = water.sum
  await signIn(page)
  await page.goto('/gym/warehouse/receipt-cards')
  await page.getByRole('button', { name: 'Add movement' }).click()
  const count = page.getByRole('dialog').getByLabel('Count', { exact: true })
  await expect(page.getByRole('combobox', { name: 'Add a product' })).toBeEnabled()
  await scan(page, water.identification!)
  await expect(count).toBeFocused()

  const release = await holdBack(page, '**/warehouse/receipt-cards')
  await page.getByRole('button', { name: 'Save and add another' }).click()
  await scan(page, water.identification!)
  await scan(page, water.identification!)
  release()
  await expect(count).toHaveValue('2')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(water.sum).toBe(stock + 3)
})

test('the count can be typed right after a scan, even if the dialog was still opening', async ({ page, service }) => {
  const water = service.gyms[0]!.products.find(({ name }) => name.startsWith('Mineral water'))!
  await signIn(page)
  await page.goto('/gym/warehouse/receipt-cards')
  await page.getByRole('button', { name: 'Add movement' }).click()
  await scan(page, water.identification!)
  await page.keyboard.type('1250', { delay: 60 })
  await expect(page.getByLabel('Invoice number')).toHaveValue('')
  await expect(page.getByRole('dialog').getByLabel('Count', { exact: true })).toHaveValue('1250')
})

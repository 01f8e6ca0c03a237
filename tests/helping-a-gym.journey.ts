import { expect, gymName, signIn, test } from './journey'

test('an operator corrects records as the owner of a gym, and nothing of it shows in the next gym', async ({
  page,
  service,
}) => {
  test.slow() // half a dozen page loads
  const gym = service.gyms[0]!
  const next = service.gyms[1]!
  const dialog = page.getByRole('dialog')
  const cardOf = (name: string) => page.getByRole('article', { name })
  async function enter(name: string) {
    await cardOf(name).getByRole('button', { name: 'Impersonovať' }).click()
    await expect(gymName(page)).toHaveText(name)
  }

  await signIn(page, 'operator')
  await page.getByRole('textbox', { name: 'Hľadať' }).fill('kosice')
  await expect(cardOf(gym.name)).toContainText('100/130')
  await enter(gym.name)

  // The owner wants dates in another format.
  await page.goto('/gym/administration/settings')
  await page.locator('.v-select', { hasText: '31.1.2000' }).click()
  await page.getByRole('option', { name: '31/1/2000' }).click()
  await page.getByRole('button', { name: 'Uložiť všetky nastavenia' }).click()
  await expect(page.getByText('Akcia bola úspešná')).toBeVisible()

  // A sale was entered twice.
  await page.getByRole('link', { name: 'Predaj', exact: true }).click()
  const remove = page.getByRole('button', { name: 'Odstrániť (rizikové)' })
  const sale = page.getByRole('row').filter({ has: remove }).first()
  await expect(sale).toContainText(/\d\d\/\d\d\/\d{4}/)
  const total = page.locator('.sales-total > span')
  const rest =
    parseFloat((await total.textContent())!) - parseFloat((await sale.getByRole('cell').nth(5).textContent())!)
  await sale.locator(remove).click()
  await dialog.getByRole('button', { name: 'Potvrdiť odstránenie' }).click()
  await expect(total).toHaveText(`${rest.toFixed(2)} €`)

  // A member has lost the card, and the gym will order a reader.
  await page.goto(`/gym/clients/${gym.clients[0]!.id}`)
  await page.getByRole('button', { name: 'Odstrániť kartu' }).click()
  await dialog.getByRole('button', { name: 'Potvrdiť', exact: true }).click()
  await expect(page.getByRole('button', { name: 'Odstrániť kartu' })).toHaveCount(0)
  await page.goto('/gym-orders')
  await page.getByRole('button', { name: 'Zobraziť', exact: true }).click()
  await dialog.getByText('Objednať čítačku čipových kariet').click()
  const add = dialog.getByRole('button', { name: 'Pridať položky do košíka' })
  await add.click()
  await expect(add).toHaveCount(0)
  await expect(dialog.getByText('450.00 €', { exact: true })).toBeVisible()

  await page.reload()
  await page.getByRole('link', { name: 'Späť do administrácie' }).click()
  await expect(cardOf(gym.name)).toContainText('99/130')

  await enter(next.name)
  await page.goto('/gym-orders')
  await expect(page.getByText('Váš košík je prázdny')).toBeVisible()
  await expect(page.getByRole('row').nth(1)).toContainText(/\d\d\.\d\d\.\d{4}/)

  // The session ends there: the operator comes back, not the owner.
  await page.context().clearCookies({ name: 'kavoro_session' })
  await page.reload()
  await expect(page.getByText('operator@kavoro.example')).toBeVisible()
  await page.locator('input[type=password]').fill('demo-kavoro')
  await page.keyboard.press('Enter')
  await expect(cardOf(next.name)).toBeVisible()
})

import { apiKeys } from '../service/demo/back-office'
import { expect, gymName, holdBack, signIn, test } from './journey'

test('an operator finds a gym, works in it as its owner, and comes back', async ({ page }) => {
  await signIn(page, 'operator')
  await expect(page).toHaveURL('/administration/gyms')
  await expect(page.locator('html')).toHaveAttribute('lang', 'sk')

  const gyms = page.getByRole('article')
  await expect(gyms).toHaveCount(2)
  await page.getByRole('textbox', { name: 'Hľadať' }).fill('presov')
  await expect(gyms).toHaveCount(1)
  await gyms.getByRole('button', { name: 'Impersonovať' }).click()
  await expect(gymName(page)).toHaveText('Iron Vole Prešov')

  await page.getByRole('link', { name: 'Späť do administrácie' }).click()
  await expect(page).toHaveURL('/administration/gyms')
  await expect(gyms).toHaveCount(2)
})

test('a gym that nobody can work in yet says so, and the operator stays', async ({ page }) => {
  await signIn(page, 'operator')
  await page.getByRole('tab', { name: 'Externí' }).click()
  const gym = page.getByRole('article', { name: 'Walrus Boulders Žilina' })
  await gym.getByRole('button', { name: 'Impersonovať' }).click()
  await expect(page.getByRole('status')).toContainText('This gym has no owner yet.')

  await gym.getByRole('button', { name: 'Spoločnosť' }).click()
  await gym.getByRole('button', { name: 'Nový majiteľský účet' }).click()
  await page.getByLabel('E-mail *').fill('boss@boulder.example')
  await page.getByRole('button', { name: 'Vytvoriť nové používateľské konto', exact: true }).click()
  await expect(page.getByText('Walrus Boulders Žilina (boss@boulder.example)')).toBeVisible()
  await page.getByRole('button', { name: 'Potvrdiť' }).click()
  await expect(page.getByRole('status')).toContainText('Akcia bola úspešná')
  await gym.getByRole('button', { name: 'Impersonovať' }).click()
  await expect(gymName(page)).toHaveText('Walrus Boulders Žilina')
})

test('a press at the moment when a gym is deleted does not open the one that moves into its place', async ({
  page,
  service,
}) => {
  await signIn(page, 'operator')
  const gym = page.getByRole('article', { name: 'Iron Vole Košice' })
  const place = (await gym.getByRole('button', { name: 'Impersonovať' }).boundingBox())!
  const release = await holdBack(page, '**/admin/gyms?**')
  await gym.getByRole('button', { name: 'Odstrániť' }).click()
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.evaluate(({ x, y }) => {
    const press = () =>
      document.elementFromPoint(x + 10, y + 10)!.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    const look = () => (document.querySelectorAll('article').length === 1 ? press() : requestAnimationFrame(look))
    look()
  }, place)
  release()
  await expect(page.getByRole('article')).toHaveCount(1)
  await page.getByRole('article').getByRole('button', { name: 'Upraviť' }).click()
  await expect(page.getByRole('dialog')).toBeVisible()
  expect(service.requests.filter(({ path }) => path.includes('impersonate'))).toEqual([])
})

test('an operator whose sign-in is over in the morning is told so, and led to a new one', async ({ page }) => {
  await signIn(page, 'operator')
  await expect(page.getByRole('article')).toHaveCount(2)
  await page.context().clearCookies({ name: /session/i })
  await page.getByRole('link', { name: 'Štatistiky' }).click()
  await expect(page.getByText('Boli ste odhlásení')).toBeVisible()
  await page.getByRole('button', { name: 'Prihlásiť sa' }).click()
  await expect(page).toHaveURL('/login')
})

test('a new gym opens for its first owner', async ({ page }) => {
  await signIn(page, 'operator')
  await page.goto('/administration/stats')
  await page.getByRole('button', { name: 'Pridať nové' }).click()
  const dialog = page.getByRole('dialog')
  const save = dialog.getByRole('button', { name: 'Uložiť' })
  await dialog.getByLabel('E-mail').fill('lenka@swim.example')
  await expect(save).toBeDisabled()
  await dialog.getByLabel('Názov', { exact: true }).fill('Swim Hall Nitra')
  await save.click()
  await expect(dialog.getByText('The currency is required.')).toBeVisible()
  await dialog.getByRole('combobox', { name: 'Jazyk' }).press('Enter')
  await page.getByRole('option', { name: 'Slovensky' }).click()
  await dialog.getByRole('combobox', { name: 'Mena' }).fill('eur')
  await page.getByRole('option', { name: 'Euro', exact: true }).click()
  await save.click()
  await expect(dialog).toBeHidden()

  await page.getByRole('link', { name: 'Zoznam' }).click()
  await expect(page.getByRole('article', { name: 'Swim Hall Nitra' })).toContainText('sk / EUR')

  await page.getByRole('button', { name: 'Adam Novotný' }).click()
  await page.getByText('Odhlásiť sa').click()
  await page.getByRole('button', { name: 'Áno' }).click()
  await expect(page).toHaveURL('/login')
  await page.getByRole('button', { name: 'Nie ste to vy?' }).click()
  await page.getByLabel('E-mail', { exact: true }).fill('lenka@swim.example')
  await page.locator('input[type=password]').fill('demo-kavoro')
  await page.keyboard.press('Enter')
  await expect(gymName(page)).toHaveText('Swim Hall Nitra')
})

test('the first API key is shown once, until somebody confirms that it is stored', async ({
  page,
  context,
  service,
}) => {
  apiKeys(service).length = 0
  await signIn(page, 'operator')
  await page.getByRole('link', { name: 'API Kľúče' }).click()
  await page.getByRole('button', { name: 'Vygenerovať nový API kľúč' }).click()
  await page.locator('.v-menu').getByRole('button', { name: 'Vytvoriť API kľúč' }).dblclick()
  const dialog = page.getByRole('dialog')
  const key = await dialog.locator('code').textContent()

  const gym = await context.newPage() // work in another tab must not lose the key
  await gym.goto('/administration/gyms')
  await gym.getByRole('button', { name: 'Impersonovať' }).first().click()
  await expect(gymName(gym)).toHaveText('Iron Vole Košice')
  await gym.getByRole('link', { name: 'Späť do administrácie' }).click()
  await expect(gym).toHaveURL('/administration/gyms')
  await page.keyboard.press('Escape')
  await expect(dialog.getByRole('button', { name: 'Zavrieť toto okno' })).toBeDisabled()
  await dialog.getByRole('checkbox').check()
  await dialog.getByRole('button', { name: 'Zavrieť toto okno' }).click()
  await expect(page).toHaveURL('/administration/gyms')
  await page.getByRole('link', { name: 'API Kľúče' }).click()
  await expect(page.getByRole('row', { name: 'lockpoint-server Kľúč už nie je možné zobraziť -' })).toHaveCount(1)
  await expect(page.getByText(key!)).toHaveCount(0)
})

test('the website of a lead cannot open the client in its frame, and sign the operator out there', async ({
  page,
  service,
}) => {
  const script = `<script>location = '${service.url}/logout'</script>`
  await page.context().route('https://*/', (route) => route.fulfill({ contentType: 'text/html', body: script }))
  // The browser doesn't let a public website call a local service, so the test fetches the answer itself.
  await page.context().route('**/logout', async (route) => route.fulfill({ response: await route.fetch() }))
  await signIn(page, 'operator')
  await page.getByRole('link', { name: 'Databáza' }).click()
  const led = page.waitForEvent('framenavigated', (frame) => frame.url().endsWith('/logout'))
  await page.getByRole('row', { name: 'Otter Factory Nitra' }).click()
  const frame = await led
  await frame.waitForFunction(() => document.readyState !== 'loading')
  await expect(frame.locator('#app')).toHaveCount(0)
})

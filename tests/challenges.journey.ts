import { expect, signIn, test } from './journey'

test('an operator draws the winners of a challenge, and after a reload the gifts still go to them', async ({
  page,
}) => {
  await signIn(page, 'operator')
  await page.goto('/administration/challenges')
  const challenge = page.getByRole('row', { name: 'A year of training' })
  await challenge.getByRole('link', { name: 'Zobraziť' }).click()
  await page.getByRole('button', { name: 'Vybrať výhercov' }).click()
  await page.getByLabel('Vyberte počet výhercov').fill('2')
  const gifts = page.getByRole('button', { name: 'Určiť výhercu' })
  await expect(gifts, 'nobody is drawn yet').toHaveCount(0)
  await page.getByRole('button', { name: 'Potvrdiť', exact: true }).click()
  await expect(gifts).toHaveCount(2)
  const people = page.locator('.challenger')
  const drawn = people.filter({ has: gifts }).locator('strong')
  const names = await drawn.allTextContents()
  await page.keyboard.press('Escape')

  await page.getByRole('button', { name: 'Akcia' }).click()
  await page.getByRole('button', { name: 'Obnoviť' }).click()
  await expect(people).toHaveCount(23)
  expect((await drawn.allTextContents()).sort()).toEqual(names.sort())

  const determined = page.waitForRequest('**/winners/determine')
  await people.filter({ has: gifts }).first().getByRole('button', { name: 'Určiť výhercu' }).click()
  await determined
  await expect(people.locator('.text-success > button')).toHaveCount(1)
  const winner = await people
    .filter({ has: page.locator('.text-success > button') })
    .locator('strong')
    .textContent()
  await page.reload()
  await expect(people.first().locator('strong'), 'who has won stands first').toHaveText(winner!)
})

import { expect, signIn, test } from './journey'
import { scan } from './scan'

test.use({ serviceWorkers: 'allow' })

test.use({ viewport: { width: 820, height: 1180 }, hasTouch: true })

test('a stocktaking is counted on a tablet whose network comes and goes, and no count is lost', async ({
  page,
  context,
  service,
}) => {
  await page.clock.install()
  await signIn(page)
  await page.goto('/gym/warehouse/stocktakings')
  await page.getByRole('button', { name: 'Create a stocktaking' }).click()
  await page.getByRole('button', { name: 'Start stocktaking', exact: true }).click()
  const row = (name: string) => page.locator('.counting tbody tr').filter({ hasText: name })
  const field = (name: string) => row(name).getByRole('textbox')
  const isCounted = (name: string) => expect(row(name).locator('.text-success').first()).toBeVisible()

  await field('Banana').fill('12')
  await field('Shaker').fill('10')
  await page.clock.runFor(600)
  await isCounted('Banana')
  await isCounted('Shaker')

  // Half an aisle is counted without a network, for longer than other pages stay open in an outage.
  await context.setOffline(true)
  await scan(page, '2000012340006')
  await expect(field('Nuts 50 g')).toBeFocused()
  await page.keyboard.type('3')
  await page.keyboard.press('Enter')
  await expect(field('Protein bar')).toBeFocused()
  await page.keyboard.type('20')
  await page.clock.runFor(15_000)
  await expect(row('Nuts 50 g').getByRole('button')).toBeVisible()

  // The page is closed, and opened again where there is a network.
  const address = page.url()
  await page.goto('about:blank')
  await context.setOffline(false)
  await page.goto(address)
  await expect(field('Nuts 50 g')).toHaveValue('3')
  await page.clock.runFor(600)
  await isCounted('Nuts 50 g')
  await isCounted('Protein bar')

  // The stocktaking can't be finished while the last count isn't saved.
  const recover = service.fail('upsert-product', 503)
  await field('Gym gloves').fill('6')
  await page.getByRole('button', { name: 'Finalize the stocktaking' }).click()
  await page.getByRole('button', { name: 'Perform stocktaking', exact: true }).click()
  await expect(page.locator('.v-snackbar__content')).toContainText('Gym gloves')
  recover()
  await page.getByRole('button', { name: 'Finalize the stocktaking' }).click()
  await page.getByRole('button', { name: 'Perform stocktaking', exact: true }).click()
  await expect(page.getByText('Stocktaking has been completed')).toBeVisible()
  const stock = Object.fromEntries(service.gyms[0]!.products.map(({ name, sum }) => [name, sum]))
  expect(stock).toMatchObject({ Banana: 12, Shaker: 10, 'Nuts 50 g': 3, 'Protein bar': 20, 'Gym gloves': 6 })
})

import { holds, isInGym } from '../service/demo/visits'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

test('a MultiSport visit checks its client in, and a refused card says why', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find((one) => !isInGym(one) && one.tickets.some(holds))!
  client.multisport_card = '85551234'
  const verdict = page.getByRole('dialog')
  const read = async (code: string) => {
    await page.locator('.v-menu').getByText('Fitness', { exact: true }).click()
    await expect(page.getByText('Waiting for code to load')).toBeVisible()
    await scan(page, code)
  }

  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'Multisport' }).click()
  await read('85551234')
  await expect(verdict.getByText('Check-in successful')).toBeVisible()
  expect(isInGym(client)).toBe(true)
  await verdict.getByRole('button', { name: 'Close' }).click()

  await read('85551200')
  await expect(verdict.getByText('Card inactive on provided date')).toBeVisible()
})

test('an UP Balansea card that nobody has becomes the chosen client’s', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find(
    (one) => !isInGym(one) && one.tickets.some(holds) && !one.up_balansea_card,
  )!
  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'Up Balansea' }).click()
  await expect(page.getByText('Waiting for code to load')).toBeVisible()
  await scan(page, 'UPB-777')

  const dialog = page.getByRole('dialog')
  await expect(dialog.getByText('Extra payment: 1.5')).toBeVisible()
  await dialog.locator('input').click()
  await page.keyboard.type(client.user.name, { delay: 60 })
  await page.getByRole('option', { name: client.user.name }).first().click()
  await dialog.getByRole('button', { name: 'Confirm' }).click()
  await expect(page.getByText('Entry was recorded in both')).toBeVisible()
  expect([client.up_balansea_card, isInGym(client)]).toEqual(['UPB-777', true])
})

import { multisport } from '../service/demo/multisport'
import { isValid, isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

test('a MultiSport visit checks its client in, and a refused card says why', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  client.multisport_card = '85551234'
  const verdict = page.getByRole('dialog')
  const read = async (code: string) => {
    await page.locator('.v-menu').getByText('Fitness', { exact: true }).click()
    await expect(page.getByText('Waiting for code to load')).toBeVisible()
    await scan(page, code)
  }

  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'MultiSport' }).click()
  await read('85551234')
  await expect(verdict.getByText('Check-in successful')).toBeVisible()
  expect(isInGym(client)).toBe(true)
  await verdict.getByRole('button', { name: 'Close' }).click()

  await read('85551200')
  await expect(verdict.getByText('Card inactive on provided date')).toBeVisible()
})

test('an unknown UP Balansea card is linked to the client whom the desk chooses', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find(
    (one) => !isInGym(one) && one.tickets.some(isValid) && !one.up_balansea_card,
  )!
  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'UP Balansea' }).click()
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

test('a benefit visit is cancelled while there is time for it, and a refusal says why', async ({ page, service }) => {
  const dialog = page.getByRole('dialog')
  const visits = () => dialog.getByRole('region', { name: 'Cancelable visits' }).getByRole('listitem')
  const open = async (scheme: string) => {
    await page.getByRole('button', { name: scheme }).click()
    await page.getByRole('button', { name: 'Show last records' }).click()
  }
  const confirm = page.getByRole('button', { name: 'Confirm and cancel' })
  const state = multisport(service.gyms[0]!)
  const visit = state.visits[0]!

  await signIn(page, 'manager')
  await open('MultiSport')
  await expect(visits().getByText(/Cancellation possible [89]m \d+s/)).toBeVisible()
  await visits().getByRole('button', { name: 'Cancel' }).click()
  const { timeStamp } = visit
  visit.timeStamp = state.visits.at(-1)!.timeStamp
  await confirm.click()
  await expect(page.getByText('This visit can no longer be cancelled.')).toBeVisible()
  expect(state.visits).toContain(visit)

  visit.timeStamp = timeStamp
  await confirm.click()
  await expect(visits()).toHaveCount(0)
  expect(state.visits).not.toContain(visit)
  // The kit needs a moment to notice that the question above has closed.
  for (const open of [dialog, page.getByRole('button', { name: 'Show last records' })])
    await expect(async () => {
      await page.keyboard.press('Escape')
      await expect(open).toHaveCount(0, { timeout: 1000 })
    }).toPass()

  await open('UP Balansea')
  await expect(visits()).toHaveCount(2)
  await visits().first().getByRole('button', { name: 'Cancel' }).click()
  await confirm.click()
  await expect(visits()).toHaveCount(1)
})

test('the next UP Balansea card is read without a click, but only once the visit before it is confirmed', async ({
  page,
}) => {
  const dialog = page.getByRole('dialog')
  const approve = dialog.getByRole('button', { name: 'Confirm' })
  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'UP Balansea' }).click()
  await expect(page.getByText('Waiting for code to load')).toBeVisible()
  await scan(page, 'UPB-771')
  await expect(approve).toBeVisible()
  await scan(page, 'UPB-772')
  await expect(page.locator('.v-snackbar__content')).toContainText('is not assigned to a client')
  await approve.click()
  await expect(dialog.getByText('Entry was recorded only in UP Balansea')).toBeVisible()
  await dialog.getByRole('button', { name: 'Close' }).last().click()
  await expect(dialog).toHaveCount(0)
  await scan(page, 'UPB-772')
  await approve.click()
  await expect(dialog.getByText('Entry was recorded only in UP Balansea')).toBeVisible()
})

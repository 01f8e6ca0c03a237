import { isValid, isInGym } from '../service/visits'
import { expect, holdBack, listens, signIn, test } from './journey'
import { scan } from './scan'

test('a card that is read at the door is shown at the desk, on the way in and out', async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  const read = (card: string) => request.post(`/api/v1/reader/pip/${gym.uuid}/${card}`)
  const message = page.locator('.v-snackbar__content')

  await signIn(page, 'manager')
  await listens(service, 'manager')

  await read(client.uuid)
  const { number } = gym.occupiedLockers.find(({ clientId }) => clientId === client.id)!
  await expect(message).toContainText(`${client.user.name} Check-in: Fitness(${number})`)

  await read(client.uuid)
  await expect(message).toContainText(`${client.user.name} Check-out: Fitness(${number})`)
})

test('a member who comes in before the page receives pushes is shown at the desk, too', async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  const listen = await holdBack(page, '**/broadcasting/auth')
  await signIn(page)
  await expect(page.locator('.beeps .beep-name').first()).toBeVisible()
  await request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  listen()
  await expect(page.locator('.beeps').getByText(client.user.name)).toBeVisible()
})

test('the desk can read the next card while other parts of the page are still loading', async ({ page }) => {
  await holdBack(page, /assets\/beside-.*\.js/)
  await signIn(page)
  await expect(page.locator('.beeps .beep-name').first()).toBeVisible()
  await expect(page.locator('.scanner-target')).toBeFocused()
})

test('after a check-in by hand, and after a search, the next card is read at once; in the search field it replaces the text', async ({
  page,
  service,
}) => {
  const [first, second, third, fourth, fifth] = service.gyms[0]!.clients.filter(
    (one) => one.card_number && !isInGym(one) && one.tickets.some(isValid),
  )
  const field = page.getByPlaceholder('Start typing the client name')
  const found = page.locator('.search-results .v-list-item--link')
  const named = (name: string) => page.locator('.beeps').getByText(name)

  await signIn(page)
  await listens(service)
  await field.fill(first!.user.name)
  await expect(found.nth(1)).toBeVisible()
  await field.press('ArrowDown')
  await page.keyboard.press('ArrowDown')
  await expect(found.nth(1)).toBeFocused()
  await page.keyboard.press('ArrowUp')
  await found.first().getByRole('button', { name: 'Check-in' }).press('Enter')
  await page.getByRole('dialog').getByRole('button', { name: 'Register manual check-in/out' }).press('Enter')
  await expect(page.getByRole('dialog').getByText('Membership active')).toBeVisible()

  await scan(page, second!.card_number!) // with the dialog open
  await expect(named(second!.user.name).first()).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
  await scan(page, fourth!.card_number!) // with the list of who was found
  await expect(named(fourth!.user.name).first()).toBeVisible()
  expect([second, fourth].map((client) => isInGym(client!))).toEqual([true, true])

  await page.keyboard.press('Escape')
  await expect(field).not.toBeFocused()
  await scan(page, fifth!.card_number!) // with the search closed
  await expect(named(fifth!.user.name).first()).toBeVisible()

  await field.click()
  await scan(page, third!.card_number!)
  await expect(field).toHaveValue(third!.card_number!)
  await expect(found).toHaveCount(1)
  expect(isInGym(third!)).toBe(false)
})

test('a check-in by hand never checks out whoever has come in since the page was opened', async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  const dialog = page.getByRole('dialog')
  const record = dialog.getByRole('button', { name: 'Register manual check-in/out' })
  await signIn(page, 'manager')
  await holdBack(page, '**/broadcasting/auth') // or a push would tell the page of the check-in
  await page.goto(`/gym/clients/${client.id}`)
  const open = page.getByRole('button', { name: 'Manual check - Check-in' }).first()
  await open.waitFor()
  await request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  await open.click()
  await expect(dialog).toContainText('(Check-in)')
  await record.click()
  await expect(page.locator('.v-snackbar__content')).toContainText('in the gym already')
  await expect(dialog).toContainText('(Check-out)')
  expect(isInGym(client)).toBe(true)
  await record.click()
  await expect.poll(() => isInGym(client)).toBe(false)
})

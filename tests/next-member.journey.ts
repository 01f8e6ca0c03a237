import type { Page } from '@playwright/test'
import { multisport } from '../service/demo/multisport'
import { specialCards } from '../service/demo/special-cards'
import { currentEntry } from '../service/special-cards'
import { isValid, isInGym } from '../service/visits'
import type { Service } from '../service/server'
import { expect, holdBack, listens, signIn, test } from './journey'
import { scan } from './scan'

/** Members who may come in, and have a card of their own. */
const membersOf = ({ gyms }: Service) =>
  gyms[0]!.clients.filter((one) => one.card_number && !isInGym(one) && one.tickets.some(isValid))
type Member = ReturnType<typeof membersOf>[number]

async function expectCheckIn(page: Page, member: Member, where: string) {
  await scan(page, member.card_number!)
  await expect.poll(() => isInGym(member), { message: where }).toBe(true)
}
const notice = (page: Page) => page.locator('.v-snackbar__content')
const sentTo = ({ requests }: Service, path: string) => requests.filter((request) => request.path.includes(path)).length

test('a scan checks in the next member, whatever was pressed before and whatever is open', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const [first, second, third, fourth, fifth] = membersOf(service) as [Member, Member, Member, Member, Member]
  await signIn(page)

  await page.getByRole('button', { name: 'Check in an unregistered client' }).click()
  const visitors = page.locator('.v-menu').filter({ hasText: 'Check in an unregistered client' })
  await visitors.getByRole('button', { name: 'Woman' }).click()
  await expect(visitors).toContainText('Women - 1')
  await expectCheckIn(page, first, 'after a visitor was counted')
  await visitors.locator('.v-chip').first().click()
  await expectCheckIn(page, second, 'after a product was pressed')
  expect(sentTo(service, 'nonclient/attendance')).toBe(1)

  await page.getByRole('button', { name: 'Door locks' }).click()
  await page.getByRole('button', { name: 'Unlock: Main entrance' }).click()
  await expect(page.getByRole('button', { name: 'Unlocked: Main entrance' })).toBeVisible()
  await expectCheckIn(page, third, 'after a door was opened')
  expect(sentTo(service, '/unlock')).toBe(1)

  // The dialog of an entry card opens by itself, with the only service chosen.
  multisport(gym).services.splice(1)
  const card = specialCards(gym).find(({ options }) => options === 'multisport_only')!
  expect(currentEntry(gym, card)).toBeUndefined()
  await listens(service)
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${card.uuid}`)
  await expect(page.getByText('Select the offered services')).toBeVisible()
  await expectCheckIn(page, fourth, 'under the sheet of an entry card')
  await page.getByText('Click to scan the code').last().click()
  await scan(page, '85551234')
  await expect(page.getByText('Access card management')).toBeHidden()
  expect(currentEntry(gym, card)?.data).toHaveProperty('multisport_identifier')

  await page.goto('/gym/warehouse/suppliers')
  await expect(page.locator('tbody tr').first()).toBeVisible()
  await expectCheckIn(page, fifth, 'on another page')
})

test('a card changes nothing in an open dialog, and lets its holder in', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find(({ tickets }) => !tickets.length)!
  const [first, second, third] = membersOf(service) as [Member, Member, Member]
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Add membership' }).last().click()
  await page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
  const contents = () =>
    dialog
      .locator('input, textarea, .v-select__selection')
      .evaluateAll((all) => all.map((one) => (one instanceof HTMLInputElement ? one.value : one.textContent)))
  await expect(dialog.getByLabel('Discount')).toBeVisible()
  const before = await contents()
  const selects = dialog.getByRole('combobox')
  await selects.first().focus()
  await expectCheckIn(page, first, 'with the focus on a select')
  await dialog.getByLabel('Discount').focus()
  await expectCheckIn(page, second, 'with the focus on a number')
  expect(await contents()).toEqual(before)

  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Edit profile' }).first().click()
  const name = dialog.getByRole('textbox', { name: 'Name and surname' })
  await name.click()
  await expectCheckIn(page, third, 'with the focus on a name')
  await expect(name).toHaveValue(client.user.name)
})

test('a card is read while the one before has no answer yet, and a second scan of it is refused on every page', async ({
  page,
  service,
}) => {
  const [first, second] = membersOf(service) as [Member, Member]
  await signIn(page)
  const release = await holdBack(page, new RegExp(`/reader/pip/.*/${first.card_number}/`))
  await expect(page.locator('.scanner-target')).toBeFocused()
  await scan(page, first.card_number!)
  await page.clock.setFixedTime(new Date()) // a busy machine takes more than ten seconds for what follows
  await expectCheckIn(page, second, 'while the card before has no answer')
  await page.getByRole('link', { name: 'Clients' }).first().click()
  await expect(page).toHaveURL('/gym/clients')
  await scan(page, second.card_number!)
  await expect(notice(page)).toContainText('has just been read')
  await page.reload()
  await expect(page.locator('tbody tr').first()).toBeVisible()
  await scan(page, second.card_number!)
  await expect(notice(page)).toContainText('has just been read')
  expect(isInGym(second)).toBe(true)
  release()
})

test('where the desk asks first, a second card doesn’t take the place of the first', async ({ page, service }) => {
  const [first, second] = membersOf(service) as [Member, Member]
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await listens(service)
  await page.evaluate(() => localStorage.setItem('auth.barcodeScanAutoBeep', 'manual'))
  await expect(page.locator('.scanner-target')).toBeFocused()
  await scan(page, first.card_number!)
  await expect(dialog).toContainText(first.user.name)
  await scan(page, second.card_number!)
  await expect(notice(page)).toContainText(`${second.user.name}: Finish what is open first`)
  await expect(dialog).toContainText(first.user.name)
  await dialog.getByRole('button', { name: 'Register manual check-in/out' }).click()
  await expect(dialog.getByText('Membership active')).toBeVisible()
  expect([first, second].map(isInGym)).toEqual([true, false])
  await scan(page, second.card_number!)
  await expect(dialog).toContainText(second.user.name)
})

test('a bottle scanned while a sale is being saved is refused with a message, and a member can still come in', async ({
  page,
  service,
}) => {
  const [member] = membersOf(service) as [Member]
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await expect(dialog.getByLabel('Add a product')).toBeFocused()
  await scan(page, '2000012340000')
  await expect(dialog.locator('.sale-line').first()).toBeVisible()
  const release = await holdBack(page, '**/products/one-time-receipt')
  await expectCheckIn(page, member, 'over an open sale')
  await dialog.getByRole('button', { name: 'Save', exact: true }).click()
  await scan(page, '2000012340000')
  await expect(notice(page)).toContainText('Finish what is open first')
  release()
  await expect(dialog).toHaveCount(0)
})

test('a registration keeps the card that was scanned for it, whoever comes in meanwhile', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const [member] = membersOf(service) as [Member]
  const dialog = page.getByRole('dialog')
  const card = dialog.getByLabel('Card number')
  await signIn(page)
  await listens(service)
  await scan(page, '10042001')
  await expect(card).toHaveValue('10042001')
  await dialog.getByRole('textbox', { name: 'Name and surname' }).fill('Eva Malá')
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/04a2ff99`) // somebody's bank card at the door
  await expectCheckIn(page, member, 'over a registration')
  await expect(card).toHaveValue('10042001')
  await dialog.getByRole('button', { name: 'Register the client' }).click()
  await expect(dialog).toBeHidden()
  expect(gym.clients[0]).toMatchObject({ card_number: '10042001', uuid: '10042001' })
})

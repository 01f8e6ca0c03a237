import type { Page } from '@playwright/test'
import { isValid } from '../service/visits'
import { expect, gymName, signIn, test } from './journey'
import { scan } from './scan'

test.use({ serviceWorkers: 'allow' })

const note = (page: Page) => page.getByLabel('Note', { exact: true })
/** What is written down for a member, in the menu of their row. */
const entry = (page: Page) => page.locator('.v-menu').getByLabel('Note', { exact: true })
const recordEntry = (page: Page) =>
  page.locator('.v-menu').getByRole('button', { name: 'Record offline attendance' }).click()
const changes = (page: Page) => page.locator('.v-card', { hasText: 'Offline changes made' })
const clients = (page: Page) => page.locator('.offline-clients tbody:not(.records-waiting) tr')

const search = (page: Page) =>
  page.locator('.offline-clients').getByRole('textbox', { name: 'Search for a client', exact: true })

/** Opens the offline copy while there is a network, so that the device has stored it before an outage. */
async function openCopy(page: Page) {
  await page.goto('/offline-backup')
  await expect(clients(page).first()).toBeVisible()
}

async function record(page: Page, name: string, text = '') {
  await search(page).fill(name)
  await clients(page).first().getByLabel('Record offline attendance').click()
  await entry(page).fill(text)
  await recordEntry(page)
}

test('in an outage members are checked in on the device, and entered when the service is back', async ({
  page,
  context,
  service,
}) => {
  const [first, second] = service.gyms[0]!.clients
  await signIn(page, 'manager')
  await openCopy(page)
  await expect(page.getByText('All services are fully operational')).toBeVisible()
  await expect(clients(page).getByLabel('Record offline attendance')).toHaveCount(0)

  await context.setOffline(true)
  await record(page, first!.card_number!, 'Paid 5 € in cash')
  await expect(changes(page)).toContainText('Paid 5 € in cash')
  await record(page, second!.user.name)
  await expect(changes(page).getByRole('listitem')).toHaveCount(2)

  await context.setOffline(false)
  await page.goto('/')
  await changes(page).getByLabel('Manual check').first().click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText(first!.user.name)
  await dialog.getByRole('button', { name: 'Close' }).first().click()
  await changes(page).getByLabel('Mark as resolved').first().click()
  await page.locator('.v-menu').getByRole('button', { name: 'Mark as resolved' }).click()
  await expect(changes(page).getByRole('listitem')).toHaveCount(1)
  await expect(changes(page)).toContainText(second!.user.name)
})

test('two windows write at the same time, and nothing is lost', async ({ page, context, service }) => {
  const [first, second] = service.gyms[0]!.clients
  await signIn(page, 'manager')
  await openCopy(page)
  const other = await context.newPage()
  await openCopy(other)

  await context.setOffline(true)
  await Promise.all([record(page, first!.user.name), record(other, second!.user.name)])
  for (const window of [page, other]) await expect(changes(window).getByRole('listitem')).toHaveCount(2)

  await note(page).fill('The till is open')
  await page.close()
  await other.evaluate(() => dispatchEvent(new Event('focus'))) // somebody turns to it
  await expect(note(other)).toHaveValue('The till is open')
})

/** Opens the list of clients, and then ends the network, so that the client leads to the offline copy. */
async function loseNetwork(page: Page) {
  await page.clock.install()
  await signIn(page, 'manager')
  await openCopy(page)
  await page.goto('/gym/clients')
  await expect(page.locator('tbody tr').first()).toBeVisible()
  await page.context().setOffline(true)
  await page.clock.runFor(12_000)
  await expect(page).toHaveURL('/offline-backup')
}

test('the end of an outage waits for whoever is writing', async ({ page, context, service }) => {
  const { user } = service.gyms[0]!.clients[0]!
  await loseNetwork(page)
  await search(page).fill(user.name)
  await clients(page).first().getByLabel('Record offline attendance').click()
  await entry(page).fill('Guest of Eva')
  await context.setOffline(false)
  await expect(page.getByText('All services are fully operational')).toBeVisible()
  await recordEntry(page)
  await expect(page).toHaveURL('/gym/clients')
  await page.goto('/offline-backup')
  await expect(changes(page)).toContainText('Guest of Eva')
})

test('the end of an outage cuts no note in half', async ({ page, context }) => {
  await loseNetwork(page)
  await expect(note(page)).toBeEditable()
  await note(page).pressSequentially('Anna paid ')
  await context.setOffline(false)
  await expect(page.getByText('All services are fully operational')).toBeVisible()
  await page.keyboard.type('20 € in cash')
  await note(page).blur()
  await expect(page).toHaveURL('/gym/clients')
  await page.goto('/offline-backup')
  await expect(note(page)).toHaveValue('Anna paid 20 € in cash')
})

test('what is typed for a member and not yet recorded is lost neither by a reload nor by the end of the outage', async ({
  page,
  context,
}) => {
  await loseNetwork(page)
  const write = () => clients(page).first().getByLabel('Record offline attendance').click()
  await write()
  await entry(page).fill('Paid 20 € in cash')
  await page.keyboard.press('Escape')
  const asked = page.waitForEvent('dialog')
  page.reload().catch(() => {}) // the test refuses it below
  await (await asked).dismiss()

  await context.setOffline(false)
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await write()
  await expect(entry(page)).toHaveValue('Paid 20 € in cash')
  await recordEntry(page)
  await expect(changes(page)).toContainText('Paid 20 € in cash')
})

test('what was written down in one gym is not shown in another, and waits there', async ({
  page,
  context,
  service,
}) => {
  const [member] = service.gyms[0]!.clients
  await signIn(page)
  await openCopy(page)
  await note(page).fill('The till is open')
  await context.setOffline(true)
  await record(page, member!.user.name)
  await expect(changes(page)).toContainText('The till is open')
  await context.setOffline(false)

  const switchTo = async (gym: string) => {
    await page.goto('/')
    await gymName(page).getByRole('button').click()
    await page.getByRole('dialog').getByRole('button', { name: 'Switch account' }).click()
    await expect(gymName(page)).toHaveText(gym)
    await openCopy(page)
  }
  await switchTo('Iron Vole Prešov')
  await expect(changes(page)).toContainText('No data')
  await expect(note(page)).toHaveValue('')
  await note(page).fill('Call the electrician')
  await expect(changes(page)).toContainText('Call the electrician')

  await switchTo('Iron Vole Košice')
  await expect(changes(page).getByRole('listitem')).toContainText(member!.user.name)
  await expect(note(page)).toHaveValue('The till is open')
})

test('in an outage each scan finds its member, whatever was searched for before', async ({
  page,
  context,
  service,
}) => {
  const [first, second, third] = service.gyms[0]!.clients.filter((one) => one.card_number && one.tickets.some(isValid))
  await signIn(page, 'manager')
  await openCopy(page)
  await context.setOffline(true)
  await expect(clients(page).first().getByLabel('Record offline attendance')).toBeVisible()
  const expectFound = async ({ card_number, user }: typeof first & object) => {
    await scan(page, card_number!)
    await expect(clients(page)).toHaveCount(1)
    await expect(clients(page)).toContainText(user.name)
  }
  await expectFound(first!)
  await search(page).click()
  await expectFound(second!)
  await clients(page).getByLabel('Record offline attendance').click()
  await entry(page).fill('Guest of Eva')
  await scan(page, third!.card_number!)
  await expect(page.locator('.v-snackbar__content')).toContainText('Finish what is open first')
  await expect(entry(page)).toHaveValue('Guest of Eva')
})

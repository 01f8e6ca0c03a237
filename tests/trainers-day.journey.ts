import dayjs from 'dayjs'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })

test("a trainer's day on the phone: an entry, a note, a class with people in it, a bottle sold, and nothing refused", async ({
  page,
  service,
}) => {
  const refused: string[] = []
  page.on('response', (answer) => answer.status() === 403 && refused.push(answer.url()))
  const member = service.gyms[0]!.clients.find((client) => {
    const [ticket, ...others] = client.tickets
    return (
      client.user.email && !isInGym(client) && ticket?.name === 'Ten-entry pass' && isValid(ticket) && !others.length
    )
  })!
  const pass = member.tickets[0]!
  const left = () => `${pass.credit / pass.cost} / ${pass.full_credit / pass.cost}`
  const { name, email } = member.user
  const bar = page.locator('.bottom-bar')
  const dialog = page.getByRole('dialog')

  await signIn(page, 'trainer')
  await listens(service, 'trainer')
  await bar.getByText('Clients').tap()
  await page.getByRole('textbox', { name: 'Search for a client' }).fill(email!)
  await page.getByText(email!, { exact: true }).waitFor()
  await page.getByText(name, { exact: true }).first().tap()

  // After the check-in, the client's page shows one entry less.
  const entries = page.getByText(/^Remaining/)
  await expect(entries).toContainText(left())
  await page.getByRole('button', { name: 'Manual check - Check-in' }).tap()
  await dialog.getByRole('button', { name: 'Register manual check-in' }).tap()
  await expect(dialog).toContainText(`Membership active (${pass.name})`)
  await dialog.getByRole('button', { name: 'Close' }).last().tap()
  await expect(entries).toContainText(left())

  await page.getByRole('tab', { name: 'Notes' }).tap()
  await page.getByLabel('Text').last().fill('Bad knee: no jumps')
  await page.getByRole('button', { name: 'Save' }).tap()
  await expect(page.getByRole('tab', { name: 'Notes 1' })).toBeVisible()

  // A class that ends today would be gone in the evening.
  const day = dayjs().startOf('month').add(1, 'month').date(10).format('DD.MM.YYYY')
  await bar.getByText('Events').tap()
  await page.getByRole('button', { name: 'Next', exact: true }).tap()
  await page.getByRole('button', { name: `Create event ${day}` }).tap()
  await page.getByRole('combobox', { name: 'Select a template' }).tap()
  await page.getByRole('option', { name: 'Strong women' }).tap()
  await dialog.getByLabel('Title').fill('Strong backs')
  // In any other calendar, she could no longer open it.
  await dialog.locator('.v-select', { hasText: 'Calendar' }).tap()
  await expect(page.getByRole('option')).toHaveText(['Simona’s classes'])
  await page.getByRole('option').tap()
  await dialog.getByRole('button', { name: 'Save and sign in clients' }).tap()
  await expect(dialog).toContainText('Sign in to Strong backs')
  await dialog.getByRole('combobox', { name: "Client's name" }).fill(email!)
  await page.getByRole('option', { name: email! }).tap()
  await dialog.getByRole('button', { name: 'Save' }).tap()
  await dialog.getByRole('tab', { name: 'Unregistered clients' }).tap()
  await dialog.getByLabel('Name').fill('Oto Weiss')
  await dialog.getByLabel('Email').fill('oto@mail.example')
  await dialog.getByRole('button', { name: 'Save' }).tap()
  await expect(dialog.getByLabel('Name')).toHaveValue('')
  await dialog.getByRole('button', { name: 'Cancel' }).tap()

  // Whoever leads the class sees the note there, and one press away what the member did.
  const tile = page.locator('.event-tile', { hasText: 'Strong backs' })
  await expect(tile).toContainText('2/12')
  await tile.tap()
  const row = dialog.getByRole('listitem').filter({ hasText: email! })
  await row.getByRole('button', { name: 'Notes' }).tap()
  await expect(row).toContainText('Bad knee: no jumps')
  await row.getByRole('button', { name: 'Present' }).tap()
  await expect(row.getByRole('button', { name: 'Absent' })).toBeVisible()
  await row.getByRole('link', { name }).tap()
  await page.getByRole('tab', { name: 'Activity' }).tap()
  await expect(page.locator('.activity').first()).toContainText('Event sign in Strong backs')

  await page.getByRole('button', { name: 'Issue a one-time bill' }).tap()
  await dialog.getByRole('combobox', { name: 'Add a product' }).fill('water')
  await page.getByRole('option', { name: 'Mineral water' }).tap()
  const total = dialog.getByText(/^Total ~/)
  await expect(total).not.toContainText('~0.00')
  const [price] = (await total.textContent())!.match(/\d+\.\d\d/)!
  await dialog.getByRole('button', { name: 'Save', exact: true }).tap()
  await expect(dialog).toHaveCount(0)

  await bar.getByText('Menu').tap()
  const navigation = page.locator('.side-navigation')
  await navigation.getByRole('link', { name: 'Sales' }).tap()
  const sale = page.getByRole('row').filter({ hasText: name }).first()
  await expect(sale).toContainText('Simona Kučerová')
  await expect(sale).toContainText(price)

  // Only owners set the gym up.
  await expect(page.locator('.app-footer')).toContainText(service.gyms[0]!.name)
  await expect(page.locator('a[href*="administration/settings"]')).toHaveCount(0)

  await bar.getByText('Menu').tap()
  await navigation.getByRole('button', { name: 'Simona Kučerová' }).tap()
  await page.getByText('Logout').tap()
  await dialog.getByRole('button', { name: 'Yes' }).tap()
  await expect(page).toHaveURL('/login')
  expect(refused).toEqual([])
})

import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, signInByForm, test } from './journey'
import { asPhone } from './phone'

test('a new member is registered with the card that a reader reads, another by hand', async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  const read = (card: string) => request.post(`/api/v1/reader/pip/${gym.uuid}/${card}`)
  const dialog = page.getByRole('dialog')
  const register = dialog.getByRole('button', { name: 'Register the client' })

  await signIn(page, 'manager')
  await listens(service, 'manager')
  await page.goto('/gym/clients')
  await listens(service, 'manager')

  // The card opens the registration with the focus in the name, which is asked first.
  await read('04a2ff10')
  await expect(dialog.getByRole('textbox', { name: 'Name and surname' })).toBeFocused()
  await expect(dialog.getByText('Card loaded')).toBeVisible()
  await page.keyboard.type('Júlia Nováková')
  await dialog.getByLabel('Phone number').fill('421 920 111 222')
  await dialog.getByLabel('Card number').fill('004299')
  await dialog.getByLabel('Charge membership').press('Enter')
  await page.getByRole('option', { name: gym.templates[0]!.name, exact: true }).click()
  await expect(dialog.getByLabel('Charge membership')).toBeFocused()
  await register.click()
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('link', { name: 'Júlia Nováková' })).toBeVisible()
  expect(gym.clients[0]).toMatchObject({
    user: { name: 'Júlia Nováková', phone: '+421920111222' },
    card_number: '004299',
    uuid: '04a2ff10',
    tickets: [{ name: gym.templates[0]!.name }],
  })

  // The form is empty again. The next member's card is typed, not read, so its number also stands for the chip.
  await page.getByRole('button', { name: 'Add client' }).click()
  await expect(dialog.getByRole('textbox', { name: 'Name and surname' })).toHaveValue('')
  await expect(dialog.getByText('...waiting for a card')).toBeVisible()
  await expect(dialog.getByRole('textbox', { name: 'Name and surname' })).toBeFocused()
  await page.keyboard.type('Ivan Horák', { delay: 60 })
  await dialog.getByLabel('Card number').fill('004300')
  await page.keyboard.press('Enter')
  await dialog.getByRole('textbox', { name: 'Name and surname' }).press('Enter')
  await expect(dialog).toBeHidden()
  expect(gym.clients[0]).toMatchObject({
    user: { name: 'Ivan Horák', phone: null },
    card_number: '004300',
    uuid: '004300',
  })
})

test('a refused registration stays as it was typed, and somebody known is recognised', async ({ page, service }) => {
  const [elsewhere, gym] = [service.gyms[1]!.clients.find(({ user }) => user.email)!, service.gyms[0]!]
  const dialog = page.getByRole('dialog')
  const register = dialog.getByRole('button', { name: 'Register the client' })
  await signIn(page, 'manager')
  await page.goto('/gym/clients')
  await page.getByRole('button', { name: 'Add client' }).click()
  await dialog.getByRole('textbox', { name: 'Name and surname' }).fill('Eva Malá')
  await dialog.getByLabel('Card number').fill(gym.clients[0]!.card_number!)
  await register.click()
  await expect(dialog.getByText('Another client has this card.')).toBeVisible()
  await expect(dialog.getByRole('textbox', { name: 'Name and surname' })).toHaveValue('Eva Malá')
  await page.getByRole('button', { name: 'Delete card' }).click()

  gym.clients = gym.clients.filter(({ user }) => user.email !== elsewhere.user.email)
  await dialog.getByLabel('Email').fill(elsewhere.user.email!)
  await expect(dialog.getByText('You are registering an existing client (KAVORO)')).toBeVisible()
  await expect(dialog.getByRole('textbox', { name: 'Name and surname' })).toHaveValue(elsewhere.user.name)
  await register.click()
  await expect(dialog).toBeHidden()
  expect(gym.clients[0]).toMatchObject({ user: { name: elsewhere.user.name }, uuid: elsewhere.uuid })
})

test('a member is edited, and gets another card', async ({ page, request, service }) => {
  const client = service.gyms[0]!.clients.find(({ user }) => user.phone && user.born_at && user.address)!
  const { phone, born_at } = client.user
  const dialog = page.getByRole('dialog')
  await signIn(page, 'owner')
  await page.goto(`/gym/clients/${client.id}`)
  await listens(service)
  await page.getByRole('button', { name: 'Edit profile' }).first().click()
  await dialog.getByRole('textbox', { name: 'Name and surname' }).fill('Nové Meno')
  await dialog.getByLabel('City').fill('Prešov')
  await page.keyboard.press('Enter')
  await expect(dialog).toBeHidden()
  await expect(page.getByText('Nové Meno').first()).toBeVisible()
  expect(client.user).toMatchObject({ name: 'Nové Meno', phone, born_at, address: { city: 'Prešov' } })

  // A corrected card number keeps the id of the chip. Another card that is read replaces the id.
  const { uuid } = client
  await page.getByRole('button', { name: 'Change card' }).click()
  await dialog.getByLabel('Card number').fill('004301')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(dialog).toBeHidden()
  expect(client).toMatchObject({ card_number: '004301', uuid })

  await page.getByRole('button', { name: 'Change card' }).click()
  await expect(dialog.getByLabel('Card number')).toHaveValue('004301')
  await request.post(`/api/v1/reader/pip/${service.gyms[0]!.uuid}/04a2ff20`)
  await expect(dialog.getByText('Card loaded')).toBeVisible()
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(dialog).toBeHidden()
  expect(client).toMatchObject({ card_number: '004301', uuid: '04a2ff20' })
})

test("the phone's reader checks a member in", async ({ page, service }) => {
  const gym = service.gyms[0]!
  const phone = await asPhone(page, {
    'Nfc.isSupported': { supported: true },
    'Nfc.isEnabled': { enabled: false },
  })
  await signInByForm(page, 'manager')
  await expect.poll(async () => (await phone.calls()).map(({ call }) => call)).toContain('Nfc.isEnabled')
  // The reader is switched on in the phone's settings.
  await page.evaluate(() => (window.phone.answers['Nfc.isEnabled'] = { enabled: true }))
  await phone.emit('App.appStateChange', { isActive: true })
  await expect.poll(async () => (await phone.calls()).map(({ call }) => call)).toContain('Nfc.startScanSession')
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  client.uuid = '04a2ff'
  await phone.emit('Nfc.nfcTagScanned', { nfcTag: { id: [4, 162, -1] } })
  await expect.poll(() => isInGym(client)).toBe(true)
  await phone.emit('Nfc.nfcTagScanned', { nfcTag: { id: [4, 162, -1] } })
  await expect(page.locator('.v-snackbar__content')).toContainText('has just been read')
  expect(isInGym(client)).toBe(true)
})

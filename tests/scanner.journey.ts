import type { Locator } from '@playwright/test'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

/** What all fields of a dialog hold, but for the card's number. */
const contentsOf = (dialog: Locator) =>
  dialog
    .locator('input, textarea, .v-select__selection')
    .evaluateAll((fields) =>
      fields
        .filter((field) => !field.closest('.v-input')?.textContent?.includes('Card number'))
        .map((field) => (field instanceof HTMLInputElement ? [field.value, field.checked] : field.textContent)),
    )

test('a scan goes into the card number, wherever the focus is, and changes nothing else', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const dialog = page.getByRole('dialog')
  const card = dialog.getByLabel('Card number')
  const name = dialog.getByRole('textbox', { name: 'Name and surname' })
  const membership = dialog.getByRole('combobox', { name: 'Charge membership' })
  const options = page.locator('.v-select__content').getByRole('option')

  await signIn(page, 'manager')
  await page.goto('/gym/clients')
  await page.getByRole('button', { name: 'Add client' }).click()
  await name.fill('Eva Malá')
  await dialog.getByLabel('Email').fill('eva@mail.example')
  await dialog.getByLabel('Gender').press('Enter')
  await options.filter({ hasText: 'Woman' }).click()
  await expect(options).toHaveCount(0)

  let number = 10_042_000
  /** Another code each time, which begins as some memberships do. */
  async function expectCard(place: string, ends?: string[]) {
    const former = await contentsOf(dialog)
    await scan(page, String(++number), ends)
    await expect(card, place).toHaveValue(String(number))
    expect(await contentsOf(dialog), place).toEqual(former)
  }

  await expectCard('after a choice')
  await expectCard('after a choice, with Tab', ['Tab'])
  await membership.press('Enter')
  await expect(options.first()).toBeVisible()
  await expectCard('with an open list')
  await expect(options.first(), 'the list stays open').toBeVisible()
  await options.filter({ hasText: gym.templates[0]!.name }).first().click()
  await expect(options).toHaveCount(0)
  await expectCard('after the choice of a membership', ['Enter', 'Tab'])
  await dialog.locator('.v-card-title').click()
  await expectCard('after a click beside the fields')
  for (const field of [name, dialog.getByLabel('Email'), dialog.getByLabel('Phone number'), card]) {
    await field.click()
    await expectCard(await field.evaluate((input) => input.closest('.v-input')!.textContent!))
    await expect(field).toBeFocused()
  }
  await dialog.getByRole('button', { name: 'Cancel' }).focus()
  await expectCard('on a button')

  await dialog.getByRole('button', { name: 'Register the client' }).click()
  await expect(dialog).toBeHidden()
  expect(gym.clients[0]).toMatchObject({
    user: { name: 'Eva Malá', email: 'eva@mail.example', gender: 'woman' },
    card_number: String(number),
    uuid: String(number),
  })
})

test('a scan replaces the card that a client has, and the next scan replaces the new card', async ({
  page,
  service,
}) => {
  const client = service.gyms[0]!.clients.find((one) => one.card_number && !one.multisport_card)!
  const { card_number: former } = client
  const dialog = page.getByRole('dialog')
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Change card' }).click()
  await expect(dialog.getByLabel('Card number')).toHaveValue(former!)
  await scan(page, '10042001')
  await expect(dialog.getByLabel('Card number')).toHaveValue('10042001')
  await scan(page, '10042002', ['Tab'])
  await expect(dialog.getByLabel('Card number')).toHaveValue('10042002')
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(dialog).toBeHidden()
  expect(client).toMatchObject({ card_number: '10042002', uuid: '10042002' })

  await page.getByRole('button', { name: 'Set up a new card' }).click()
  await page.locator('.v-menu .v-card-title').click()
  await scan(page, '77001234')
  await expect(page.getByText('Card active')).toBeVisible()
  expect(client.multisport_card, 'a benefit card is linked at once').toBe('77001234')
})

test('a birth date is understood from a phone, whose keys have no names, and when it is pasted', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.addInitScript(() => localStorage.setItem('auth.language', 'sk')) // others only pick birth dates
  await signIn(page)
  await page.goto('/gym/clients')
  await page.getByRole('button', { name: 'Pridať klienta' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Dátum narodenia' }).click()
  const field = page.getByPlaceholder('DD.MM.YYYY')
  await expect(field).toBeFocused()
  const keys = await context.newCDPSession(page)
  for (const text of '9.2.2004') {
    await keys.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Unidentified' })
    await keys.send('Input.insertText', { text })
  }
  await expect(field).toHaveValue('09.02.2004')
  await page.evaluate(() => navigator.clipboard.writeText('1. 12. 1990'))
  await page.keyboard.press('Control+A')
  await page.keyboard.press('Control+V')
  await expect(field).toHaveValue('01.12.1990')
})

test('what a person types is no scan, however fast', async ({ page, service }) => {
  const dialog = page.getByRole('dialog')
  const type = async (field: string, text: string) => {
    await dialog.getByRole('textbox', { name: field }).click()
    await page.keyboard.press('Control+A')
    await page.keyboard.type(text, { delay: 50 })
  }
  await page.addInitScript(() => localStorage.setItem('auth.clients-bornAtType', 'text'))
  await signIn(page, 'manager')
  await page.goto('/gym/clients')
  await page.getByRole('button', { name: 'Add client' }).click()
  await dialog.getByPlaceholder('DD.MM.YYYY').click()
  await page.keyboard.type('29022004', { delay: 50 })
  await expect(dialog.getByPlaceholder('DD.MM.YYYY')).toHaveValue('29.02.2004')
  await type('Date of birth', '9.2.2004')
  await dialog.getByRole('combobox', { name: 'Gender' }).press('w')
  await type('Email', 'eva2004@mail.example')
  await type('Name and surname', 'Eva 2004')
  await type('Phone number', '0920123456')
  await page.keyboard.press('Enter')
  await expect(dialog).toBeHidden()
  expect(service.gyms[0]!.clients[0]).toMatchObject({
    user: { name: 'Eva 2004', gender: 'woman', phone: '+421920123456', born_at: '2004-02-09' },
    card_number: null,
  })
})

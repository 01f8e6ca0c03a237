import { expect, holdBack, signIn, test } from './journey'

/** On a busy machine, the list of memberships may open upwards in a lower window, over the tabs. */
test.use({ viewport: { width: 1440, height: 1200 } })

/** Slow enough for the service to answer the first click before the second one. */
const slowly = { delay: 100 }

test('a double click bars a client once; quick clicks count visitors who come in together, a held key only one', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const sent = (part: string) => service.requests.filter(({ method, path }) => method !== 'GET' && path.includes(part))
  await signIn(page)
  await page.getByRole('button', { name: 'Check in an unregistered client' }).click()
  const man = page.getByRole('button', { name: 'Man', exact: true })
  await man.hover()
  for (const clickCount of [1, 2]) {
    await page.mouse.down({ clickCount })
    await page.mouse.up({ clickCount })
    await expect(page.getByText(`Men - ${clickCount}`)).toBeVisible()
  }
  const answer = await holdBack(page, '**/nonclient/attendance')
  await man.dblclick(slowly)
  answer()
  await expect(page.getByText('Men - 3')).toBeVisible()
  expect(sent('nonclient/attendance')).toHaveLength(3)
  await page.getByRole('button', { name: 'Woman', exact: true }).focus()
  for (let second = 0; second < 1; second += 0.03) await page.keyboard.down('Enter').then(() => page.waitForTimeout(30))
  await page.keyboard.up('Enter')
  expect(sent('nonclient/attendance'), 'a key that is held down counts once').toHaveLength(4)

  await page.goto(`/gym/clients/${gym.clients[1]!.id}`)
  await page.getByRole('button', { name: 'Block the client from contributing' }).dblclick(slowly)
  await expect(page.getByRole('button', { name: 'Allow client contribution' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: 'Allow client contribution' })).toBeVisible()
})

test('whoever double-clicks everything can answer a question, open a menu and choose from a list', async ({
  page,
  service,
}) => {
  const question = page.getByRole('dialog')
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  await page.getByRole('button', { name: 'Delete' }).first().dblclick(slowly)
  await question.getByRole('button', { name: 'Confirm removal' }).dblclick(slowly)
  await expect(question).toHaveCount(0)
  expect(service.requests.filter(({ method }) => method === 'DELETE')).toHaveLength(1)

  await page.goto('/gym/administration/shared-documents')
  await page.locator('td .v-chip').first().dblclick(slowly)
  const type = page.locator('.v-menu .v-select', { hasText: 'Type' })
  await type.locator('.v-field').dblclick(slowly)
  await page.getByRole('option', { name: 'Clients' }).dblclick(slowly)
  await expect(type).toContainText('Clients')
})

test('a double click confirms nothing unread, chooses nothing in what has moved, and leaves the focus in the field', async ({
  page,
  service,
}) => {
  const dialog = page.getByRole('dialog')
  const button = (name: string) => dialog.getByRole('button', { name, exact: true })
  const client = service.gyms[0]!.clients.find(({ tickets }) => tickets.length === 1 && tickets[0]!.type === 'period')!
  const ticket = client.tickets[0]!
  const days = Number(ticket.credit)
  client.card_number = '1042'
  await signIn(page)
  await page.goto(`/gym/clients/${client.id}`)
  await page.getByRole('button', { name: 'Delete card' }).first().dblclick(slowly)
  client.card_number = '3000' // a colleague has given a new one
  await button('Confirm').dblclick(slowly)
  await expect(page.locator('.v-snackbar__content')).toContainText('changed in the meantime')
  await button('Cancel').dblclick(slowly)
  await expect(dialog).toHaveCount(0)
  expect(client.card_number).toBe('3000')

  await page.getByRole('button', { name: 'Add membership' }).dblclick(slowly)
  await dialog.getByRole('tab', { name: 'Charge a custom membership' }).dblclick(slowly)
  await expect(dialog.getByLabel('Title')).toBeFocused()
  await button('Cancel').dblclick(slowly)

  await page.getByRole('button', { name: 'Edit balance' }).dblclick(slowly)
  await page.keyboard.type('3')
  await button('Save').dblclick(slowly)
  await expect.poll(() => Number(ticket.credit)).toBe(days - 3)

  const search = page.getByPlaceholder('Start typing the client name')
  for (const name of ['Marek', 'Eva']) {
    await search.dblclick({ ...slowly, position: { x: 20, y: 10 } })
    await page.keyboard.type(name)
    await page.keyboard.press('Escape')
  }
  await expect(search, 'a double click selects the former name').toHaveValue('Eva')

  await page.goto('/gym/warehouse/suppliers')
  await page.getByRole('button', { name: 'Add supplier' }).dblclick(slowly)
  await page.keyboard.type('Aqua')
  const reason = 'This company is in the list already'
  service.fail('suppliers', 422, { errors: { company_name: [reason] } })
  await button('Save').dblclick(slowly)
  await expect(dialog.locator('.v-messages', { hasText: reason })).toBeVisible()
})

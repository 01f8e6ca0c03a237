import { expect, holdBack, signIn, test } from './journey'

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

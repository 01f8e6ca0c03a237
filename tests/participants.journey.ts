import { day } from '../service/time'
import { expect, signIn, test } from './journey'
import { scan } from './scan'
import { dayIn, openClass, showMonth } from './months'

test.use({ timezoneId: 'Europe/Bratislava' })

test('a trainer signs people in to a class, marks who came and who paid, and signs one out', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/events')
  await openClass(page, service, 'Spinning')
  const sheet = page.getByRole('dialog').filter({ hasText: 'Signed-out participants' })
  const rowOf = (name: string) => sheet.getByRole('listitem').filter({ hasText: name })
  const count = sheet.getByRole('tab', { name: /Signed-in clients/ }).locator('.v-badge__badge')
  const before = Number(await count.textContent())

  await sheet.getByRole('button', { name: 'Sign in participant' }).click()
  const dialog = page.getByRole('dialog').filter({ hasText: 'Sign in to Spinning' })
  const search = dialog.getByRole('combobox', { name: "Client's name" })
  await expect(search).toBeFocused()
  await page.keyboard.type('Carter')
  const option = page.getByRole('option').first()
  const member = (await option.locator('.v-list-item-title').textContent())!
  await option.click()
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(count).toHaveText(String(before + 1))
  await expect(search).toHaveValue('')

  await dialog.getByRole('tab', { name: 'Unregistered clients' }).click()
  await expect(dialog.getByLabel('Name')).toBeFocused()
  await dialog.getByLabel('Name').fill('Oto Weiss')
  await dialog.getByLabel('Email').fill('oto@mail.example')
  await page.keyboard.press('Enter')
  await expect(count).toHaveText(String(before + 2))
  await dialog.getByRole('button', { name: 'Cancel' }).click()

  const visitor = rowOf('oto@mail.example')
  await visitor.getByRole('button', { name: 'Extra participants +0' }).click()
  await page.getByRole('combobox', { name: 'Extra participants' }).press('Enter')
  await page.getByRole('option', { name: '1', exact: true }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(visitor).toContainText('+1')

  await visitor.getByRole('button', { name: 'Mark as paid' }).click()
  await expect(visitor.getByRole('button', { name: 'Mark as unpaid' })).toBeVisible()
  await visitor.getByRole('button', { name: 'Present' }).click()
  await expect(visitor.getByRole('button', { name: 'Absent' })).toBeVisible()

  await rowOf(member).last().getByRole('button', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(count).toHaveText(String(before + 1))
  await sheet.getByRole('tab', { name: /Signed-out/ }).click()
  await expect(rowOf(member)).toContainText('Signed out')
})

/** A Sunday on which the clocks change, more than a week ahead, and the day before. */
function clockChange() {
  const year = new Date().getFullYear()
  const changes = [year, year + 1].flatMap((year) =>
    [2, 9].map((month) => {
      const change = new Date(Date.UTC(year, month + 1, 0))
      change.setUTCDate(change.getUTCDate() - change.getUTCDay())
      return change
    }),
  )
  const sunday = changes.find((change) => change.toISOString() > day(8))!
  return [new Date(sunday.getTime() - 86_400_000), sunday].map((date) => date.toISOString().slice(0, 10))
}

test('a course keeps its hour when the clocks change, and each of its days has an attendance', async ({ page }) => {
  const [saturday, sunday] = clockChange()
  const days = [saturday!, sunday!].map((date) => date.split('-').toReversed().join('.'))
  await signIn(page)
  await page.goto('/gym/events?event_calendar=event_calendar-4')
  await showMonth(page, day(7))
  await page
    .getByRole('button', { name: /Running school/ })
    .first()
    .click()
  const sheet = page.getByRole('dialog').filter({ hasText: 'Signed-out participants' })
  await sheet.getByRole('button', { name: 'Action' }).click()
  await page.getByText('Set course repetition').click()

  const dialog = page.getByRole('dialog').filter({ hasText: 'Set course dates' })
  const save = dialog.getByRole('button', { name: 'Save' })
  await expect(dialog.getByLabel('Date')).toHaveCount(4)
  await expect(save).toBeDisabled()
  for (const index of [1, 0]) await dialog.getByRole('button', { name: 'Delete' }).nth(index).click()
  await dialog.getByRole('button', { name: 'Add time' }).click()
  await dialog.getByLabel('Date').nth(1).fill(days[0]!)
  await dialog.getByLabel('Date').nth(2).fill(days[1]!)
  await save.click()
  await expect(dialog).toBeHidden()

  await showMonth(page, sunday!, day(7))
  const tiles = [saturday!, sunday!].map((date) =>
    dayIn(page, date).getByRole('button', { name: /Running school.*17:30/ }),
  )

  for (const [index, text] of [
    [0, 'Mark as present'],
    [1, 'Mark as present'],
    [0, 'Present'],
  ] as const) {
    await tiles[index]!.click()
    await expect(sheet).toContainText(`${days[index]} 17:30 - 18:30`)
    const first = sheet
      .getByRole('listitem')
      .first()
      .getByRole('button', { name: /^(Mark as present|Present)$/ })
    await expect(first).toHaveAccessibleName(text)
    if (index === 0) await first.click()
    if (text === 'Mark as present' && index === 0) await expect(first).toHaveAccessibleName('Present')
    await sheet.getByRole('button', { name: 'Close' }).click()
    await expect(sheet).toBeHidden()
  }
})

test('a card that is scanned in a sign-in means its holder, also over somebody who was chosen', async ({
  page,
  service,
}) => {
  const [first, second] = service.gyms[0]!.clients.filter(({ card_number }) => card_number).slice(20)
  await signIn(page)
  await page.goto('/gym/events')
  await openClass(page, service, 'Spinning')
  await page.getByRole('button', { name: 'Sign in participant' }).click()
  const dialog = page.getByRole('dialog').filter({ hasText: 'Sign in to Spinning' })
  const search = dialog.getByRole('combobox', { name: "Client's name" })
  await expect(search).toBeFocused()
  await scan(page, first!.card_number!)
  await expect(search).toHaveValue(first!.user.name)
  await scan(page, second!.card_number!)
  await expect(search).toHaveValue(second!.user.name)
  const sent = page.waitForRequest((request) => request.method() === 'POST' && request.url().includes('participants'))
  await dialog.getByRole('button', { name: 'Save' }).click()
  expect(JSON.stringify((await sent).postDataJSON())).toContain(String(second!.id))
})

import { expect, holdBack, signIn, test } from './journey'

test.use({ timezoneId: 'Europe/Bratislava' })

test('classes repeat by themselves, at the same hour on the night when the clocks go forward', async ({ page }) => {
  await signIn(page)
  await page.clock.setFixedTime(new Date('2027-03-28T00:30:00+01:00'))
  await page.goto('/gym/events')
  const open = () => page.getByRole('button', { name: 'Set repeater' }).first().click()
  const rows = page.locator('.repeater-row')
  await open()

  // A click on the calendar fills in the day and the hour.
  await page.getByRole('tab', { name: 'Check the calendar' }).click()
  const sunday = page.locator('.v-calendar-daily__day').first()
  await sunday.click({ position: { x: 60, y: 80 } })
  await expect(page.getByLabel('Time from')).toHaveValue('01:00')
  await expect(page.locator('.v-dialog .v-chip')).toHaveText('Sunday')
  await page.getByLabel('Time from').fill('1:30')
  await page.getByLabel('Duration').fill('60')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(sunday.getByRole('button')).toHaveText('Generate in advance (1)')

  await page.getByRole('tab', { name: 'Create repeaters' }).click()
  await expect(rows.last()).toContainText('1 closest Sunday (01:30 - 02:30)')
  await expect(rows.last().getByRole('button', { name: 'Automatically sign in' })).toBeDisabled()
  // The templates load late after saving. A dialog that is opened before that has to show what was saved.
  let isSaved = false
  page.on('request', (request) => (isSaved ||= request.url().endsWith('/repeater/set')))
  const release = await holdBack(page, /\/events\/templates\//, () => isSaved)
  await page.getByRole('button', { name: 'Save and apply' }).click()
  await expect(rows).toHaveCount(0)

  await open()
  release()
  await expect(rows).toHaveCount(2)
  await rows.last().getByRole('button', { name: 'Automatically sign in' }).click()
  await page.getByRole('combobox', { name: "Start typing the client's name, email" }).fill('lišk')
  await page.getByRole('option').first().click()
  await page.getByRole('button', { name: 'Add client' }).click()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(rows.last()).toContainText('Automatically sign in participants (1)')
  await rows.first().getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Save and apply' }).click()
  await expect(rows).toHaveCount(0)
  await open()
  await expect(rows).toHaveCount(1)
  await expect(rows).toContainText('Automatically sign in participants (1)')
})

test('the owner sets up a calendar without a timetable, its times for sign-in, and a day that is different', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/events')
  const dialog = page.getByRole('dialog')
  const save = () => dialog.getByRole('button', { name: 'Save', exact: true }).click()
  const addTime = async (button: number, from: string, to: string) => {
    await dialog.getByRole('button', { name: 'Add new time' }).nth(button).click()
    await expect(page.getByLabel('Time from')).toBeFocused()
    await page.keyboard.type(from, { delay: 60 })
    await page.keyboard.press('Tab')
    await page.keyboard.type(to, { delay: 60 })
    await page.keyboard.press('Enter')
    await expect(page.getByLabel('Time from')).toHaveCount(0)
  }

  await page.locator('.page-header').getByRole('button', { name: 'Action' }).last().click()
  await page.getByText('Add calendar').click()
  await page.getByLabel('Title').fill('Massages')
  await dialog.locator('.v-select', { hasText: 'Type' }).click()
  await page.getByRole('option', { name: 'Variable' }).click()
  await page.getByLabel('Subcalendars').fill('Room 1')
  await save()
  await expect(dialog).toHaveCount(0)

  const tab = page.getByRole('tab', { name: 'Massages' })
  await tab.click()
  await expect(page.getByRole('heading', { name: 'Room 1' })).toBeVisible()
  const openTimes = async () => {
    await page.getByRole('button', { name: 'Edit calendar' }).last().click()
    await page.getByText('Change settings').click()
  }
  await openTimes()
  const weekday = await page.evaluate(() => new Date().getDay()) // in the gym it may be tomorrow already
  await addTime((weekday + 6) % 7, '8', '1230')
  await save()
  await expect(dialog).toHaveCount(0)
  await expect(page.locator('.track-windows')).toContainText('08:00')

  await openTimes()
  await page.getByRole('tab', { name: 'Rewrite rules' }).click()
  await addTime(0, '15', '17')
  await save()
  await expect(dialog).toHaveCount(0)
  await expect(page.locator('.track-windows')).toContainText('15:00')

  await openTimes()
  await expect(dialog.getByRole('row', { name: '15:00 - 17:00' })).toContainText('Active')
  await dialog.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(dialog).toHaveCount(0)
  await expect(page.locator('.track-windows')).toContainText('08:00')
})

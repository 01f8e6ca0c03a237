import { writeFileSync } from 'node:fs'
import { expect, signIn, test } from './journey'
import { chooseLastMonth } from './months'

test('a message with a file goes once to exactly those whom a filter has found', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/stats/charts?navigation=advanced-attendance')
  await chooseLastMonth(page.locator('.visit-period .v-select').last())
  const found = await page.getByText(/Filtering results \(\d+/).textContent()
  const count = Number(found!.match(/\d+/))
  await page.getByRole('button', { name: 'Send bulk message' }).click()

  const composer = page.getByRole('dialog').filter({ hasText: 'Create a new message' })
  await composer.getByRole('textbox', { name: 'Message text' }).fill('Thank you for coming so often.')
  const file = { name: 'Gift.pdf', mimeType: 'application/pdf', buffer: Buffer.from('a free massage') }
  await composer.locator('input[type=file]').setInputFiles(file)
  const check = page.getByRole('dialog').filter({ hasText: 'The message will be sent as follows' })
  const review = async () => {
    await composer.getByRole('button', { name: 'Review before sending' }).click()
    await expect(check).toContainText(/Number of recipients - [1-9]/)
    await check.getByRole('button', { name: 'Confirm sending message' }).dblclick()
  }

  await review()
  await expect(page.getByText('The subject is required')).toBeVisible()
  await check.getByRole('button', { name: 'Cancel' }).click()
  await composer.getByLabel('Subject').fill('A gift for you')
  await review()
  await expect(page.getByText('Messages sent successfully')).toBeVisible()
  await expect(composer).toBeHidden()
  const sendings = service.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/communication'))
  expect(sendings).toHaveLength(2)

  await page.goto('/gym/communication')
  const sent = page.getByRole('row').filter({ hasText: 'A gift for you' })
  await expect(sent).toHaveCount(1)
  await sent.getByRole('button', { name: 'Recipients' }).click()
  await expect(page.locator('.message-recipients li')).toHaveCount(count)
  const download = page.waitForEvent('download')
  await sent.getByRole('button', { name: 'Gift.pdf' }).click()
  expect((await download).suggestedFilename()).toBe('Gift.pdf')
})

test('a file that was corrected after it was picked is chosen again, and goes out as it is now', async ({
  page,
  service,
}, info) => {
  const path = info.outputPath('Timetable.txt')
  writeFileSync(path, 'Monday')
  await signIn(page)
  await page.goto('/gym/communication')
  await page.locator('.starting-points').getByText('All clients').click()
  const composer = page.getByRole('dialog').filter({ hasText: 'Create a new message' })
  await composer.getByLabel('Subject').fill('New timetable')
  await composer.getByRole('textbox', { name: 'Message text' }).fill('See below.')
  const field = composer.locator('input[type=file]')
  const pick = async () => {
    const chooser = page.waitForEvent('filechooser')
    await composer.locator('.v-file-input .v-field__input').click()
    // The browser reports a file with the same name only if the field was emptied before.
    expect(await field.evaluate((input) => (input as HTMLInputElement).value)).toBe('')
    await (await chooser).setFiles(path)
  }
  const send = async () => {
    await composer.getByRole('button', { name: 'Review before sending' }).click()
    await page.getByRole('button', { name: 'Confirm sending message' }).click()
  }
  await pick()
  writeFileSync(path, 'Monday and Tuesday')
  await send()
  await expect(page.getByText('The file has changed since you chose it')).toBeVisible()

  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).last().click()
  await pick()
  await send()
  await expect(page.getByText('Messages sent successfully')).toBeVisible()
  await expect(page.getByText('The file has changed')).toBeHidden()
  const { body } = service.requests.findLast(
    ({ method, path }) => method === 'POST' && path.endsWith('/communication'),
  )!
  expect(await (body as Record<string, File[]>)['attachments[]']![0]!.text()).toBe('Monday and Tuesday')
})

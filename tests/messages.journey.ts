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

import { lockPoints } from '../service/demo/lock-points'
import { expect, signIn, test } from './journey'
import { scan } from './scan'

const ADDRESS = '/gym/administration/integrations?navigation=door-access-locks'

test('a lock point is made with its key, which stays on the screen until the owner confirms that it is stored', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.getByRole('button', { name: 'Door locks' }).click()
  await page.locator('.v-menu').getByRole('link', { name: 'Settings' }).click()
  await page.getByRole('button', { name: 'Create an API key' }).click()
  await expect(page.getByLabel('Title *')).toBeFocused()
  await page.keyboard.type('Sauna', { delay: 60 })
  await page.keyboard.press('Enter')

  const dialog = page.getByRole('dialog')
  const key = dialog.getByText(/^\d+\|\w{32}$/)
  await expect(key).toBeVisible()
  const text = await key.textContent()
  await expect(page.locator('.records-table').getByText('Sauna')).toBeVisible()

  await page.keyboard.press('Escape')
  await page.mouse.click(5, 5)
  await scan(page, '85551234')
  await page.evaluate(() => history.back())
  const leaves = page.waitForEvent('dialog')
  await page.evaluate(() => void setTimeout(() => location.reload()))
  await (await leaves).dismiss()
  await expect(key).toHaveText(text!)
  expect(
    await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, location.href])),
  ).not.toContain(text)

  const close = dialog.getByRole('button', { name: 'Close this window' })
  await expect(close).toBeDisabled()
  await dialog.getByLabel('I have the API key safely stored').check()
  await close.click()
  await expect(dialog).toHaveCount(0)
  expect(lockPoints(service.gyms[0]!).at(-1)!.name).toBe('Sauna')
})

test('a rule over midnight becomes two, and one with a QR code is printed', async ({ page, service }) => {
  const point = lockPoints(service.gyms[0]!)[1]!
  await signIn(page)
  await page.goto(ADDRESS)
  await page.getByRole('row', { name: point.name }).getByRole('button', { name: 'Settings', exact: true }).click()
  const rules = page.locator('.v-menu')
  const dialog = page.getByRole('dialog')
  const save = dialog.getByRole('button', { name: 'Save' })
  const setTimes = async (from: string, to: string) => {
    for (const [name, time] of [
      ['Time from *', from],
      ['Time to *', to],
    ] as const) {
      await dialog.getByLabel(name).fill('')
      await dialog.getByLabel(name).pressSequentially(time, { delay: 60 })
    }
  }

  await rules.getByRole('button', { name: 'Add' }).click()
  await dialog.getByText('Friday').click()
  await setTimes('22:00', '6:00')
  await expect(dialog.getByText('It must end on the same day')).toBeVisible()
  await expect(save).toBeDisabled()
  await setTimes('22:00', '23:59')
  await save.click()
  await expect(dialog).toHaveCount(0)
  await expect(rules.getByText('23:59')).toBeVisible()

  await rules.getByRole('button', { name: 'Add' }).click()
  await dialog.getByText('Saturday').click()
  await setTimes('0:00', '6:00')
  await dialog.getByRole('combobox').first().click()
  await page.getByRole('option', { name: 'Access with a generated QR code' }).click()
  await dialog.getByLabel('Title').fill('Night shift & guests')
  await save.click()
  await expect(dialog).toHaveCount(0)
  expect(point.access_modifiers).toMatchObject([
    { action: 'block', time_from: 1320, time_to: 1439, weekdays: [5] },
    { action: 'qr_access_only', time_from: 0, time_to: 360, weekdays: [6] },
  ])

  const opened = page.waitForEvent('popup')
  await rules.getByRole('button', { name: 'Download QR code' }).click()
  const paper = await opened
  await expect(paper.getByText('Night shift & guests')).toBeVisible()
  await expect(paper.getByAltText('QR')).toBeVisible()
  expect(new URL(paper.url()).search).not.toContain(point.access_modifiers[1]!.uuid)
})

test('a door is opened from the quick menu', async ({ page, service }) => {
  const { name } = lockPoints(service.gyms[0]!)[0]!
  await signIn(page, 'manager')
  await page.getByRole('button', { name: 'Door locks' }).click()
  const opened = page.waitForResponse('**/lock-points/1/cloud-unlock')
  await page.getByRole('button', { name: `Unlock: ${name}` }).click()
  expect((await opened).status()).toBe(200)
  await expect(page.getByRole('button', { name: `Unlocked: ${name}` })).toBeVisible()
})

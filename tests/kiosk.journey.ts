import type { Page } from '@playwright/test'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'
import { scan } from './scan'

async function leave(page: Page, password: string) {
  await page.getByRole('button', { name: 'Settings' }).click()
  await page.getByText('Turn off standalone mode').click()
  await page.locator('.v-dialog input').fill(password)
  await page.getByRole('button', { name: 'Confirm' }).click()
}

test('a member checks in at the kiosk, which can be left only with the right password', async ({
  page,
  context,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  await signIn(page, 'owner')
  await page.getByLabel('Check-in via the app').first().click()
  await page.getByRole('button', { name: 'Standalone mode' }).click()
  await page.getByLabel('Block access to the user account').check()
  const opened = context.waitForEvent('page')
  await page.getByRole('button', { name: 'Start', exact: true }).click()
  await (await opened).close()
  await expect(page).toHaveURL('/standalone-check-in')
  await expect(page.getByAltText('QR')).toBeVisible()

  await listens(service)
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  await expect(page.getByRole('status').filter({ hasText: client.user.name })).toContainText('Welcome back')

  await page.goto('/gym/clients')
  await expect(page).toHaveURL('/standalone-check-in')
  await leave(page, 'wrong-password')
  await expect(page.locator('.v-snackbar__content')).toContainText('The password is wrong')
  await expect(page).toHaveURL('/standalone-check-in')
  await leave(page, 'demo-kavoro')
  await expect(page).toHaveURL('/')
})

test('"back" leads nobody to a kiosk that staff have left', async ({ page }) => {
  await signIn(page)
  for (const path of ['/gym/clients', '/standalone-check-in']) await page.goto(path)
  await leave(page, 'demo-kavoro')
  await expect(page).toHaveURL('/')
  await page.goBack()
  await expect(page).toHaveURL('/gym/clients')
})

test('the kiosk of a low screen shows the reward that somebody has earned, and counts nobody without an answer', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(isValid) && one.card_number)!
  gym.settings.rewards = 1
  const [visit] = gym.clients.flatMap(({ beeps }) => beeps).filter(({ inout }) => inout === 'in')
  client.beeps = Array.from({ length: 9 }, () => [{ ...visit!, inout: 'out' as const }, visit!]).flat()
  const recover = service.fail('clients/filter/ingym', 503)

  await page.setViewportSize({ width: 1366, height: 768 })
  await signIn(page)
  await page.goto('/standalone-check-in')
  await listens(service)
  await expect(page.getByText('Currently training at')).toHaveText('Currently training at Iron Vole Košice')
  recover()
  await scan(page, client.card_number!)
  await expect(page.getByText('10 visits: a free espresso')).toBeInViewport({ ratio: 1 })
  await expect(page.getByText('Currently training at')).toHaveText(/Košice: \d+$/)
})

test('a text for the kiosk is not lost by looking at the photos, Escape or “Finish”', async ({ page }) => {
  await signIn(page)
  await page.goto('/standalone-check-in')
  await page.getByRole('button', { name: 'Settings' }).click()
  await page.getByText('Change settings').click()
  await page.locator('.v-dialog input').fill('demo-kavoro')
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByRole('tab', { name: 'Texts' }).click()
  const text = page.getByLabel('Text', { exact: true }).last()
  await text.fill('Open on Christmas Eve until noon')
  await page.getByRole('tab', { name: 'Photos' }).click()
  await page.getByRole('tab', { name: 'Texts' }).click()
  const finish = () => page.getByRole('button', { name: 'Finish' }).click({ timeout: 5_000 })
  for (const leave of [finish, () => page.keyboard.press('Escape')]) {
    const goOn = page.getByRole('button', { name: 'Continue editing' })
    await expect(async () => {
      await leave() // on a busy machine, a press right after the former question is lost
      await expect(goOn).toBeVisible({ timeout: 5_000 })
    }).toPass()
    await goOn.click()
    await expect(goOn).toHaveCount(0)
    await expect(text).toHaveValue('Open on Christmas Eve until noon')
  }
  await page.getByRole('button', { name: 'Add a new promotion' }).click()
  await expect(text).toHaveValue('')
  await finish()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

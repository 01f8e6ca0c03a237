import type { Page } from '@playwright/test'
import { specialCards } from '../service/demo/special-cards'
import { currentEntry } from '../service/special-cards'
import { isValid, isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'
import { asPhone } from './phone'
import { scan } from './scan'

const notice = (page: Page) => page.locator('.v-snackbar__content')
const dialog = (page: Page) => page.getByRole('dialog')

/** No push ever comes. */
test.beforeEach(({ page }) => page.routeWebSocket(/app/, () => {}))

test('without pushes, the desk and the kiosk say what each scan has done', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const [member, other] = gym.clients.filter(
    (one) => one.card_number && !isInGym(one) && one.tickets.filter(isValid).length === 1,
  )
  const card = (action: string) => specialCards(gym).find((one) => one.action === action && !currentEntry(gym, one))!
  const guest = card('pip:man')
  const entry = card('lock_point:entry')
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  await expect(page.locator('tbody tr').first()).toBeVisible()

  await scan(page, member!.card_number!)
  await expect(notice(page)).toContainText(`${member!.user.name} Check-in`)
  await scan(page, guest.uuid)
  await expect.poll(() => currentEntry(gym, guest)).toBeTruthy()
  await scan(page, entry.uuid)
  await expect(page.getByText('Access card management')).toBeVisible()
  await expect(page.getByText(entry.name)).toBeVisible()
  await expect(notice(page).getByText('not assigned')).toHaveCount(0)
  await scan(page, '10049999')
  await expect(notice(page)).toContainText('This identifier is not assigned to a client')
  await expect(dialog(page).getByLabel('Card number')).toHaveValue('10049999')

  await page.goto('/standalone-check-in')
  await expect(page.getByText('Currently training at')).toBeVisible()
  const greeting = page.getByRole('status').filter({ hasText: other!.user.name })
  await scan(page, other!.card_number!)
  await expect(greeting).toContainText('Welcome back')
  await scan(page, specialCards(gym).find((one) => one.action === 'pip:woman')!.uuid)
  await scan(page, '10048888')
  await expect(notice(page)).toContainText('This identifier is not assigned to a client')
  expect([member, other].map((client) => isInGym(client!))).toEqual([true, true])
})

test('a phone that was just woken opens the registration for an unknown card', async ({ page }) => {
  const phone = await asPhone(page, { 'Nfc.isSupported': { supported: true }, 'Nfc.isEnabled': { enabled: true } })
  await signIn(page)
  await expect.poll(async () => (await phone.calls()).map(({ call }) => call)).toContain('Nfc.startScanSession')
  await phone.emit('Nfc.nfcTagScanned', { nfcTag: { id: [4, 162, -1] } })
  await expect(dialog(page)).toContainText('Register the client')
  await expect(dialog(page)).toContainText('Card loaded')
})

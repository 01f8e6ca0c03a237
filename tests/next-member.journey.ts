import type { Page } from '@playwright/test'
import { currentEntry, specialCards } from '../service/demo/special-cards'
import { multisport } from '../service/demo/multisport'
import { holds, isInGym } from '../service/demo/visits'
import type { Service } from '../service/server'
import { expect, holdBack, signIn, test } from './journey'
import { scan } from './scan'

/** Members who may come in, one after another. */
const members = ({ gyms }: Service) =>
  gyms[0]!.clients.filter((one) => one.card_number && !isInGym(one) && one.tickets.some(holds))

const expectIn = (client: ReturnType<typeof members>[number], where: string) =>
  expect.poll(() => isInGym(client), { message: where }).toBe(true)
const notice = (page: Page) => page.locator('.v-snackbar__content')

test('a scan that nothing else awaits is the next member’s, whatever was pressed before', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const next = members(service)
  const presses = (path: string) => service.requests.filter((request) => request.path.endsWith(path)).length

  await signIn(page, 'manager')
  await page
    .getByRole('button', { name: 'Non-client attendance' })
    .or(page.getByRole('button', { name: 'Evidence' }))
    .first()
    .click()
  await page.getByRole('button', { name: 'Woman' }).click()
  await expect(notice(page)).toBeVisible()
  await scan(page, next[0]!.card_number!)
  await expectIn(next[0]!, 'after a visitor was counted')
  expect(presses('nonclient/attendance')).toBe(1)
  await page.keyboard.press('Escape')

  await page.getByRole('button', { name: 'Door locks' }).click()
  await page.getByRole('button', { name: 'Unlock: Main entrance' }).click()
  await expect(page.getByRole('button', { name: 'Unlocked: Main entrance' })).toBeVisible()
  await scan(page, next[1]!.card_number!)
  await expectIn(next[1]!, 'after a door was opened')
  expect(presses('/unlock')).toBe(1)
  await page.keyboard.press('Escape')

  // An entry card's sheet rises by itself, with the only service chosen.
  multisport(gym).services.splice(1)
  const card = specialCards(gym).find((one) => String(one.options).includes('multisport') && !currentEntry(gym, one))!
  await page.request.post(`/api/v1/reader/pip/${gym.uuid}/${card.uuid}`)
  await expect(page.getByText('Select the offered services')).toBeVisible()
  await scan(page, next[2]!.card_number!)
  await expectIn(next[2]!, 'under an entry card’s sheet')

  await page.goto(`/gym/clients/${next[3]!.id}`)
  await page.getByRole('button', { name: 'Update' }).first().waitFor()
  await scan(page, next[3]!.card_number!)
  await expectIn(next[3]!, 'on another page')
})

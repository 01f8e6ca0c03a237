import { specialCards } from '../service/demo/special-cards'
import { currentEntry } from '../service/special-cards'
import { expect, holdBack, listens, signIn, test } from './journey'

test('an entry card lets its holder in with a product, and is given back', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  const card = specialCards(gym).find((one) => String(one.options).includes('products') && !currentEntry(gym, one))!
  const read = () => request.post(`/api/v1/reader/pip/${gym.uuid}/${card.uuid}`)
  const release = await holdBack(page, '**/products/list')
  await signIn(page, 'manager')
  await listens(service, 'manager')

  await read()
  await expect(page.getByText(card.name)).toBeVisible()
  await page.getByRole('tab', { name: 'Items' }).click()
  release() // the required product is chosen even if the products load late
  await page.getByRole('button', { name: 'Unlock and open the account' }).click()
  await expect(page.getByText('Access card management')).toHaveCount(0)
  const account = gym.receipts.find(({ id }) => id === currentEntry(gym, card)?.receipt_id)!
  expect(account.products).toHaveLength(1)

  await read()
  await expect(page.getByText('There are active products on the account')).toBeVisible()
  account.products = []
  await read()
  await page.getByRole('button', { name: '(click to release)' }).click()
  await expect(page.getByText('Access card management')).toHaveCount(0)
})

test("a guest's bill is settled also when the next entry card is read meanwhile", async ({
  page,
  request,
  service,
}) => {
  const gym = service.gyms[0]!
  const cards = specialCards(gym).filter(({ options }) => String(options).startsWith('products'))
  const read = (index: number) => request.post(`/api/v1/reader/pip/${gym.uuid}/${cards[index]!.uuid}`)
  await signIn(page, 'manager')
  await listens(service, 'manager')

  /** Reads a card. Resolves with whether a press counts that comes as soon as the sheet stands there. */
  async function isHitAfter(index: number) {
    const isHit = page.evaluate(async (name) => {
      const find = () => document.querySelector('.v-bottom-sheet > :not([class*="-enter-"]) > .v-card')
      while (!find()?.textContent.includes(name)) await new Promise(requestAnimationFrame)
      const { x, y, width, height } = find()!.getBoundingClientRect()
      return find()!.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    }, cards[index]!.name)
    await read(index)
    return isHit
  }
  expect(await isHitAfter(0), 'a press right then was meant for what the sheet has covered').toBe(false)
  await page.getByRole('tab', { name: 'Items' }).click()
  const release = await holdBack(page, '**/unlock-and-handle')
  await page.getByRole('button', { name: 'Unlock and close the bill' }).click()
  expect(await isHitAfter(1), 'a press right then was meant for the former card').toBe(false)
  release()

  const dialog = page.getByRole('dialog').filter({ hasText: cards[0]!.name })
  await dialog.getByRole('button', { name: 'Save and close the bill' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Save', exact: true }).click()
  await expect(dialog).toHaveCount(0)
  expect(gym.receipts.some(({ id }) => id === currentEntry(gym, cards[0]!)?.receipt_id)).toBe(false)
})

import { specialCards } from '../service/demo/special-cards'
import { currentEntry } from '../service/special-cards'
import { expect, holdBack, signIn, test } from './journey'

test('an entry card lets its holder in with a product, and is given back', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  const card = specialCards(gym).find((one) => String(one.options).includes('products') && !currentEntry(gym, one))!
  const read = () => request.post(`/api/v1/reader/pip/${gym.uuid}/${card.uuid}`)
  const release = await holdBack(page, '**/products/list')
  await signIn(page, 'manager')
  await expect.poll(() => service.sockets.isListening(2)).toBe(true)

  await read()
  await expect(page.getByText(card.name)).toBeVisible()
  await page.getByRole('tab', { name: 'Items' }).click()
  release() // what has to be taken is chosen also when it comes late
  await page.getByRole('button', { name: 'Unlock and Open the account' }).click()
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

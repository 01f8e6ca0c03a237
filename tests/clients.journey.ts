import { expect, holdBack, signIn, test } from './journey'

test('half a name finds a member, whose removal is asked about first', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/clients')
  const rows = page.locator('.client-row')
  await expect(rows).toHaveCount(10)

  const search = page.getByRole('textbox', { name: 'Search for a client' })
  await search.fill('vargov')
  await expect(rows.first()).toContainText('Natália Vargová')
  await expect(page).toHaveURL(/search=vargov/)
  await page.reload()
  await expect(search).toHaveValue('vargov')
  await expect(rows.first()).toContainText('Natália Vargová')

  const count = await rows.count()
  await rows.first().getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(rows).toHaveCount(count - 1)
  expect(service.requests.some(({ method, path }) => method === 'DELETE' && path.includes('/clients/'))).toBe(true)
})

test('the newest search is the one that is shown, however late the others answer', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/clients')
  await expect(page.locator('.client-row')).toHaveCount(10)
  const release = await holdBack(page, /search=n(&|$)/)
  const late = page.waitForResponse(/search=n(&|$)/)
  const search = page.getByRole('textbox', { name: 'Search for a client' })
  await search.fill('n')
  await search.press('Enter')
  await search.fill('emily')
  await search.press('Enter')
  await expect(page.locator('.client-row').first()).toContainText('Emily Carter')
  release()
  await (await late).finished()
  await expect(page.locator('.client-row').first()).toContainText('Emily Carter')
})

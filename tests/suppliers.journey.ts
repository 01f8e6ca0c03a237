import { expect, signIn, test } from './journey'

test('the owner keeps the suppliers: two are added in a row, one is corrected, one removed', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  const rows = page.locator('.records-table tbody:not(.records-waiting) tr')
  await expect(rows).toHaveCount(2)

  await page.getByRole('button', { name: 'Add supplier' }).click()
  for (const [company, button] of [
    ['Aqua s.r.o.', 'Save and add another'],
    ['Bageta a.s.', 'Save'],
  ] as const) {
    await expect(page.getByLabel('Company name')).toBeFocused()
    await page.keyboard.type(company)
    await page.getByRole('button', { name: button, exact: true }).click()
  }
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(rows).toHaveCount(4)

  await page.locator('.records').getByRole('textbox').fill('bageta')
  await rows.getByRole('button', { name: 'Update' }).click()
  await page.getByLabel('City').fill('Košice')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await rows.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Confirm removal' }).click()
  await expect(page.getByText('We could not find any results')).toBeVisible()
  await page.getByRole('button', { name: 'Show everything' }).click()
  await expect(rows).toHaveCount(3)
})

test('a dialog that opens doesn’t take the focus from a field that somebody has already chosen', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/warehouse/suppliers')
  await page.evaluate(() =>
    new MutationObserver((_, observer) => {
      const field = document.querySelector<HTMLElement>('[name=identification_number]')
      if (!field) return
      observer.disconnect()
      field.focus()
    }).observe(document, { childList: true, subtree: true }),
  )
  await page.getByRole('button', { name: 'Add supplier' }).click()
  const number = page.getByLabel('Identification number')
  await expect(number).toBeFocused()
  await page.keyboard.type('1234567890', { delay: 60 })
  await expect(number).toHaveValue('1234567890')
})

import { expect, signIn, test } from './journey'

test('an operator notes a gym to call, finds it again and says that somebody called', async ({ page }) => {
  await signIn(page, 'operator')
  await page.goto('/administration/gyms/database')
  const row = page.getByRole('row', { name: 'Žaba Gym' })
  await page.getByRole('button', { name: 'Pridať gym' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Názov').fill('Žaba Gym')
  await dialog.getByLabel('Telefónne číslo').fill('+421 920 111 222')
  await dialog.getByLabel('Webová stránka').fill('javascript:alert(1)')
  await dialog.locator('.ql-editor').fill('Call after two.')
  await dialog.getByRole('button', { name: 'Uložiť' }).click()
  await expect(dialog).toHaveCount(0)

  await page.getByLabel('Hľadať', { exact: true }).fill('zaba gim')
  await row.click()
  const call = page.getByRole('link', { name: 'Zavolať' })
  await expect(call).toHaveAttribute('href', 'tel:+421920111222')
  await expect(page.getByText('Call after two.')).toBeVisible()
  await expect(page.locator('iframe, a[href^="javascript"]')).toHaveCount(0)

  await row.getByRole('button', { name: 'Upraviť' }).click()
  await dialog.getByLabel('Naposledy kontaktované').check()
  await dialog.getByRole('button', { name: 'Uložiť' }).click()
  await expect(row, 'the search still holds').toContainText(/\d\d\.\d\d\.\d{4}/)
})

test('on a phone, a lead that leaves the filtered list stays open, as it was saved', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn(page, 'operator')
  await page.goto('/administration/gyms/database?statuses=created')
  await page.getByText('Mole Dojo Brno').click()
  const lead = page.getByRole('dialog', { name: 'Mole Dojo Brno' })
  for (const number of ['+421 920 111 222', '+421 920 333 444']) {
    await lead.getByRole('button', { name: 'Upraviť' }).click()
    const form = page.getByRole('dialog', { name: 'Upraviť gym' })
    await form.getByLabel('Telefónne číslo').fill(number)
    await form.locator('.v-select', { hasText: 'Stav' }).locator('.v-field').click()
    await page.getByRole('option', { name: 'handling' }).click()
    await form.getByRole('button', { name: 'Uložiť' }).click()
    await expect(form).toHaveCount(0)
    await expect(lead.getByText('handling')).toBeVisible()
    await expect(lead.getByRole('link', { name: 'Zavolať' })).toHaveAttribute(
      'href',
      `tel:${number.replaceAll(' ', '')}`,
    )
  }
})

import { gymOrders } from '../service/demo/gym-orders'
import { uploads } from '../service/demo/uploads'
import { expect, signIn, test } from './journey'

test('the owner orders cards, pays them by card, and cancels another order', async ({ page, service }) => {
  const gym = service.gyms[0]!
  gym.locale = 'pl'
  const file = new File(['%PDF-1.4'], 'card.pdf', { type: 'application/pdf' })
  uploads(gym).cardDesign = { id: 1, uuid: 'a', public_path: 'card.pdf', file }
  const orders = gymOrders(gym)
  const before = orders.length
  const dialog = page.getByRole('dialog')

  await signIn(page)
  await page.locator('.profile-name').click()
  await page.getByText('Do you want to order cards?').click()
  await dialog.locator('.v-select', { hasText: 'Card finish' }).click()
  await page.getByRole('option', { name: 'Brushed aluminum (+35%)' }).click()
  await dialog.getByRole('slider', { name: 'Number of cards' }).press('ArrowRight')
  await expect(dialog.getByText('726.00 €')).toBeVisible()
  await dialog.getByRole('button', { name: 'Add cards to cart' }).click()

  await expect(page).toHaveURL('/gym-orders')
  await page.getByRole('button', { name: 'Show', exact: true }).click()
  await dialog.getByText('Order a smart card reader').click()
  await dialog.getByRole('button', { name: 'Add items to cart' }).click()
  await expect(dialog.getByText('1176.00 €')).toBeVisible()

  const order = dialog.getByRole('button', { name: 'Order with obligation to pay' })
  await dialog.getByLabel('I confirm the order').check()
  await expect(order).toBeDisabled()
  await dialog.getByRole('button', { name: 'Set shipping address' }).click()
  await dialog.getByLabel('Name and surname (Company name)').fill('Iron Vole, reception')
  await page.keyboard.press('Enter')
  await dialog.locator('.v-select', { hasText: 'Payment method' }).click()
  await page.getByRole('option', { name: 'Card payment' }).click()
  await expect(dialog.getByLabel('I confirm the order')).not.toBeChecked() // the address is new
  await dialog.getByLabel('I confirm the order').check()
  await order.click()

  const alert = dialog.filter({ hasText: 'Order #' })
  await expect(alert).toContainText('you will be redirected to the payment gateway')
  await alert.getByRole('button', { name: 'Close' }).click()
  await expect(alert).toContainText('The order has been paid successfully')
  await alert.getByRole('button', { name: 'Close' }).click()
  expect(orders).toHaveLength(before + 1)
  expect(orders[0]).toMatchObject({ payment_method: 'card', total_price: 1176, paid_at: expect.any(String) })

  await page.reload()
  const rows = page.locator('.records-table tbody:not(.records-waiting) tr')
  await expect(rows).toHaveCount(before + 1)
  await expect(dialog).toHaveCount(0)
  await expect(page.getByText('Your cart is empty')).toBeVisible()
  await rows.nth(1).getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(rows.nth(1)).toContainText('Cancelled')
})

test('an unpaid order that turns to bank transfer tells where the money goes', async ({ page, service }) => {
  const gym = service.gyms[0]!
  gym.locale = 'pl'
  await signIn(page)
  await page.goto('/gym-orders')
  await page.getByRole('button', { name: 'Change payment method' }).first().click()
  const menu = page.locator('.v-menu')
  await menu.locator('.v-select').click()
  await page.getByRole('option', { name: 'Bank transfer' }).click()
  await menu.getByRole('button', { name: 'Change payment method' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  // Without bank details the page says so, and never shows an invented account.
  await expect(page.getByText('The bank details for this payment are not available')).toBeVisible()
  expect(gymOrders(gym)[0]!.payment_method).toBe('bank_transfer')
})

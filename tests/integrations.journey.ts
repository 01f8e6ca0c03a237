import type { Page } from '@playwright/test'
import { dotypos } from '../service/demo/dotypos'
import { multisport } from '../service/demo/multisport'
import { dotypay } from '../service/terminals'
import { expect, signIn, test } from './journey'

const PAGE = '/gym/administration/integrations'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** Presses the button by keyboard, and then the button in its menu. */
async function disconnect(page: Page, name = 'Disconnect the cloud') {
  await button(page, name).press('Enter')
  await page.locator('.v-menu').getByRole('button', { name }).press('Enter')
}

test('the owner connects the till on its own page, and is asked about a connection that nobody started', async ({
  page,
  service,
}) => {
  const state = dotypos(service.gyms[0]!)
  await signIn(page)
  await page.goto(PAGE)
  await disconnect(page)
  await expect(button(page, 'Connect Dotypos')).toBeFocused()
  const mend = service.fail('branches/synchronize', 422, { errors: { dotypos: ['The cloud is not ready.'] } })
  await button(page, 'Connect Dotypos').click()
  await expect(page.getByText('The cloud is not ready.')).toBeVisible()
  await expect(page.getByText('connected using the cloud 100000002')).toBeVisible()
  await expect(page).toHaveURL(PAGE)
  mend()
  await button(page, 'Sync again').first().click()
  await button(page, 'Mark as main device for printing receipts').last().click()
  await expect(button(page, 'Mark as main device for printing receipts')).toHaveCount(2) // three devices by now

  await page.goto(`${PAGE}?cloudid=666&token=foreign`)
  const question = page.getByRole('dialog')
  await expect(question).toContainText('666')
  await expect(page).toHaveURL(PAGE)
  await question.getByRole('button', { name: 'Cancel' }).click()
  await expect(question).toBeHidden()
  expect(state.connection!.cloud_id).toBe('100000002')
})

test('a link that connects a till is asked about, even if the owner began to connect one hours ago', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto(PAGE)
  const vendor = `${service.url}/favicon.svg`
  await page.route('**/onboarding/start', (route) => route.fulfill({ json: { redirect: vendor } }))
  await button(page, 'Connect with different account or cloud').click()
  await page.waitForURL(vendor)
  await page.clock.install({ time: Date.now() + 2 * 3_600_000 })
  await page.goto(`${PAGE}?cloudid=666&token=foreign`)
  await expect(page.getByRole('dialog')).toContainText('666')
  expect(dotypos(service.gyms[0]!).connection!.cloud_id).not.toBe('666')
})

test('the owner connects terminals and benefit cards, also after credentials were refused', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  await signIn(page)
  await page.goto(`${PAGE}?navigation=dotypay`)
  const key = page.getByLabel('Api Key', { exact: true })
  await expect(key).toHaveAttribute('type', 'password')
  await disconnect(page)
  await expect(key).toHaveValue('')
  await page.getByLabel('Cloud Identifier', { exact: true }).fill('iron-vole')
  await key.fill('wrong')
  await button(page, 'Set up a connection').click()
  await expect(page.locator('.v-input').filter({ has: key })).toContainText('Dotypay knows no such key')
  expect(dotypay(gym).connection).toBeNull()
  await key.fill('dp_right')
  await button(page, 'Set up a connection').click()
  await expect(page.getByText('Dotypay has been connected')).toBeVisible()
  await expect(page.getByText('Bar IRON-VOL')).toBeVisible()
  await expect(key).toHaveAttribute('type', 'password')

  await page.getByRole('tab', { name: 'MultiSport' }).click()
  await disconnect(page, 'Cancel connection')
  const connect = button(page, 'Set up a connection').last()
  await expect(connect).toBeDisabled()
  await expect(page.getByText('This field is mandatory')).toHaveCount(0) // nobody has typed yet
  const account = page.getByLabel('Facility Account Uuid', { exact: true })
  for (const label of ['Facility Client Id', 'Facility Client Secret', 'Partner Client Id', 'Partner Client Secret'])
    await page.getByLabel(label, { exact: true }).fill('iron')
  await account.fill('nobody')
  await connect.click()
  await expect(page.locator('.v-input').filter({ has: account })).toContainText('MultiSport knows no such account')
  await account.fill('3e1d5f0c-98a1-4a0b-9b2f-5d8c41c0a7e2')
  await connect.click()
  await expect(button(page, 'Cancel connection')).toBeVisible()
  await expect(account).not.toBeEditable() // a connected account has no button to save a change
  expect(multisport(gym).connection).toMatchObject({ multisport_token_connect_partner: { client_id: 'iron' } })
})

test('other staff see how the gym is connected, but no keys', async ({ page, service }) => {
  await signIn(page, 'manager')
  await page.goto(`${PAGE}?navigation=dotypay`)
  await expect(page.getByText('Bar N86-4472')).toBeVisible()
  await expect(page.getByText('Only the owner can change this')).toBeVisible()
  await expect(button(page, 'Disconnect the cloud')).toBeDisabled()
  await page.getByRole('tab', { name: 'MultiSport' }).click()
  await expect(button(page, 'Set up a connection').last()).toBeDisabled()
  const secrets = service.requests.filter(({ path }) => /owner\/(dotypay|multisport\/connect)$/.test(path))
  expect(secrets).toEqual([])
})

test('the owner connects both payment gateways, and says what members get back', async ({ page, service }) => {
  const gym = service.gyms[0]!
  Object.assign(gym.profile, { stripe_account_id: 'acct', finished_stripe_onboarding: 0 })
  await signIn(page)
  await page.goto(`${PAGE}?onboarding=return`)
  await page.getByRole('tab', { name: 'Payment gateway' }).click()
  await expect(page.getByText('The entered information is being processed')).toBeVisible()
  await expect(page).toHaveURL(`${PAGE}?navigation=payment-gateway`)
  const comgate = page.locator('.v-card').filter({ hasText: 'Payment gateway - Comgate' })
  const edit = comgate.getByRole('button', { name: 'Update', exact: true })
  await expect(edit).toBeDisabled()
  for (const name of ['Show: Merchant ID', 'Show: Merchant password']) await comgate.getByLabel(name).click()
  const merchant = comgate.getByLabel('Merchant ID', { exact: true })
  await expect(merchant).toHaveValue('418200')
  await merchant.fill('nobody')
  await edit.click()
  await expect(comgate).toContainText('The merchant ID is a number')
  await merchant.fill('418201')
  await edit.click()
  await expect(edit).toBeDisabled()
  await expect(merchant).toHaveAttribute('type', 'password')

  const rules = page.locator('.form-card')
  await rules.getByLabel('Memberships, Refund (%)').fill('')
  await rules.getByRole('button', { name: 'Update your refund policy' }).click()
  await expect(rules.getByLabel('Memberships, Refund (%)')).toBeFocused()
  await rules.getByLabel('Memberships, Refund (%)').fill('80')
  await rules.getByRole('button', { name: 'Update your refund policy' }).click()
  await expect(rules.getByRole('button', { name: 'Update your refund policy' })).not.toHaveClass(/bg-primary/)

  await page.getByRole('button', { name: 'Verify connection' }).click()
  await expect(page.getByText('successfully connected')).toHaveCount(2)
  await expect(page).toHaveURL(`${PAGE}?navigation=payment-gateway`)
  await expect(rules.getByLabel('Memberships, Refund (%)')).toHaveValue('80')
})

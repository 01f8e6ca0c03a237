import { expect, fillSignIn, signIn, test } from './journey'
import { asPhone } from './phone'

test('a person changes their name and password, and sees where the picture is changed', async ({ page, service }) => {
  await signIn(page, 'manager')
  await page.goto('/profile')
  const notice = page.locator('.v-snackbar__content')

  await page.getByLabel('Name', { exact: true }).fill('Martin Hudák ml.')
  await page.getByLabel('Email', { exact: true }).fill('martin@kavoro.example')
  await page.getByRole('link', { name: 'Clients', exact: true }).click()
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await page.getByLabel('Email', { exact: true }).focus()
  await page.keyboard.press('Enter')
  await expect(notice).toContainText('Profile changed successfully')
  await expect(page.getByRole('heading', { name: 'Martin Hudák ml.' })).toBeVisible()

  await page.getByRole('button', { name: 'Profile picture' }).click()
  await expect(page.getByText('You can change your photo in the KAVORO mobile app')).toBeVisible()
  await page.getByRole('button', { name: 'Cancel' }).click()

  const changePassword = async (old: string, next: string, repeated = next) => {
    await page.getByLabel('Old password', { exact: true }).fill(old)
    await page.getByLabel('New password', { exact: true }).fill(next)
    await page.getByLabel('Repeat the new password', { exact: true }).fill(repeated)
    await page.keyboard.press('Enter')
  }
  await changePassword('demo-kavoro', 'new-secret', 'new-sceret')
  await expect(notice).toContainText('The passwords do not match')
  await changePassword('wrong', 'new-secret')
  await expect(notice).toContainText('The current password is wrong')
  await expect(page.getByLabel('New password', { exact: true })).toHaveValue('new-secret')
  await changePassword('demo-kavoro', 'new-secret')
  await expect(notice).toContainText('Password changed successfully')
  await expect(page.getByLabel('New password', { exact: true })).toHaveValue('')

  expect(service.people[1]).toMatchObject({
    email: 'martin@kavoro.example',
    username: 'manager',
    password: 'new-secret',
  })
})

test('the phone stores the password behind the fingerprint, signs in with it, and deletes it', async ({
  page,
  service,
}) => {
  const phone = await asPhone(page, {
    'NativeBiometric.isAvailable': { isAvailable: true },
    'NativeBiometric.getCredentials': null,
  })
  const withFinger = page.getByRole('button', { name: 'Log in with biometrics' })

  await page.goto('/login')
  await expect(withFinger).toBeDisabled()
  await fillSignIn(page, 'manager', 'wrong')
  await withFinger.click()
  await expect(page.locator('.v-snackbar__content')).toContainText('The password is wrong')
  await fillSignIn(page, 'manager')
  await withFinger.click()
  await expect(page).toHaveURL('/')
  const stored = (await phone.calls()).filter(({ call }) => call === 'NativeBiometric.setCredentials')
  expect(stored.map(({ options }) => options)).toEqual([
    { username: 'manager@kavoro.example', password: 'demo-kavoro', server: new URL(service.url).host },
  ])

  // By now, the phone has stored a colleague's password instead.
  await page.addInitScript(() => {
    window.phone.answers['NativeBiometric.getCredentials'] = {
      username: 'trainer@kavoro.example',
      password: 'demo-kavoro',
    }
  })
  await page.goto('/profile')
  await page.getByText('Biometric login is enabled').click()
  await page.getByRole('button', { name: 'Disable biometric login' }).click()
  await expect
    .poll(async () => (await phone.calls()).map(({ call }) => call))
    .toContain('NativeBiometric.deleteCredentials')

  // If the phone doesn't recognise the finger, the dialog stays open and no password is stored.
  await page.evaluate(() => (window.phone.answers['NativeBiometric.verifyIdentity'] = null))
  const sheet = page.getByRole('dialog')
  await sheet.locator('input[type=password]').fill('demo-kavoro')
  await page.keyboard.press('Enter')
  await expect(sheet.locator('input[type=password]')).toHaveValue('')
  await expect(sheet.getByRole('button', { name: 'Enable' })).toBeVisible()
  expect((await phone.calls()).map(({ call }) => call)).not.toContain('NativeBiometric.setCredentials')
  await page.keyboard.press('Escape')

  // After a sign-out the fingerprint waits for a press. When the app starts, it signs in the person whose password is
  // stored, not the last one who was signed in.
  await page.goto('/logout')
  await expect(page.getByRole('button', { name: 'Use biometrics' })).toBeVisible()
  await expect(page).toHaveURL('/login')

  await page.reload()
  await expect(page).toHaveURL('/')
  await expect(page.getByText('Simona Kučerová').first()).toBeAttached()
})

test('whoever sets the gym up finds the way back from every page, until they end it', async ({ page }) => {
  await signIn(page)
  await page.evaluate(() => localStorage.setItem('auth.gettingStarted', 'true'))
  await page.goto('/profile')
  const reminder = page.getByText('You are currently in initial setup mode')
  await page.getByRole('link', { name: 'Back to getting started' }).click()
  await expect(page).toHaveURL('/getting-started')
  await expect(reminder).toBeHidden()
  await page.getByRole('button', { name: 'I understand everything' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.goBack()
  await page.getByRole('button', { name: 'Exit setup mode' }).click()
  await expect(page).toHaveURL('/')
  await page.reload()
  await expect(page.locator('.profile-name')).toBeVisible()
  await expect(reminder).toBeHidden()
})

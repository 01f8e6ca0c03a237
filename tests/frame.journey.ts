import { expect, signIn, test } from './journey'

const beep = {
  user: { id: 1001, name: 'Natália Vargová' },
  inout: 'in',
  status: 'active',
  show_small_notification: true,
}

test('pushes are told at the desk, on the desktop too', async ({ page, service }) => {
  await page.addInitScript(() => {
    const notices: string[] = []
    class Notice {
      static permission = 'granted'
      constructor(title: string, { body }: { body: string }) {
        notices.push(`${title}: ${body}`)
      }
    }
    Object.assign(window, { Notification: Notice, notices })
  })
  await signIn(page, 'manager')
  await expect.poll(() => service.sockets.isListening(2)).toBe(true)
  const message = page.locator('.v-snackbar__content')
  const notice = () => page.evaluate(() => (window as unknown as { notices: string[] }).notices.at(-1))

  service.pushToGym(1, 'PipNotification', { ...beep, locker_group_name: 'Women', locker_number: 24 })
  await expect(message).toContainText('Natália Vargová Check-in: Women(24)')
  expect(await notice()).toBe('Natália Vargová: Natália Vargová Check-in: Women(24)')

  service.pushToGym(1, 'BeepRequestNotification', {
    action: 'add',
    beep_request: { id: 1, requestable: { id: 1002, user: { name: 'Peter Baláž' } } },
  })
  await expect(message).toContainText('New check-in request Peter Baláž')

  service.pushToGym(1, 'NoTicketsNotification', { client_name: 'Emily Carter' })
  await expect.poll(notice).toBe('Emily Carter: The client has no active membership')
})

test('an outage is announced, leads to the offline copy, and ends by itself', async ({ page, service }) => {
  await page.clock.install()
  await signIn(page, 'manager')
  const clients = page.getByRole('navigation').getByRole('link', { name: 'Clients' })
  await clients.click()
  await expect(page).toHaveURL('/gym/clients')

  const recover = service.fail('api/', 503)
  await page.getByPlaceholder('Start typing the client name').fill('Anna')
  const notice = page.getByRole('alert').filter({ hasText: 'We are currently having a problem' })
  await expect(notice).toBeVisible()
  await expect(page).toHaveURL('/offline-backup')

  recover()
  await page.clock.fastForward(30_000)
  await expect(notice).toBeHidden()
  await clients.click()
  await expect(page).toHaveURL('/gym/clients')
})

test('the navigation shows what the account may open', async ({ page }) => {
  await signIn(page, 'trainer')
  const navigation = page.getByRole('navigation')
  await expect(navigation.getByText('Memberships')).toBeVisible()
  await expect(navigation.getByText('Employees')).toBeHidden()
  await expect(navigation.getByText('Settings')).toBeHidden()
})

import { createService } from '../service/server'
import { expect, fillSignIn, gymName, listens, signInByForm, test } from './journey'
import { asPhone } from './phone'

test.use({ serviceWorkers: 'allow' })

for (const mode of ['browser', 'phone'] as const)
  test(`a manager signs in, opens only what managers may, and signs out (${mode})`, async ({ page, service }) => {
    if (mode === 'phone') await asPhone(page)

    await page.goto('/gym/clients')
    await expect(page).toHaveURL('/login')

    await fillSignIn(page, 'manager', 'wrong')
    await page.keyboard.press('Enter')
    await expect(page.getByRole('status')).toContainText('Login failed')

    await fillSignIn(page, 'manager')
    await page.keyboard.press('Enter')
    await expect(page).toHaveURL('/')
    await expect(gymName(page)).toHaveText('Iron Vole Košice')

    // After a full page load the manager is still signed in, and is led away from a page of the operators.
    await page.goto('/administration/gyms')
    await expect(page).toHaveURL('/gym')
    await page.goto('/login')
    await expect(page).toHaveURL('/')

    await page.goto('/logout')
    await expect(page).toHaveURL('/login')
    await expect(page.getByText('Martin Hudák')).toBeVisible()
    await page.goto('/gym/clients')
    await expect(page).toHaveURL('/login')
    expect(service.requests.filter(({ headers }) => headers.has('authorization')).length > 0).toBe(mode === 'phone')
  })

test('the button stays where it is, whatever the fields say', async ({ page }) => {
  await page.goto('/login')
  await expect(page.getByLabel('Email', { exact: true })).toBeFocused()
  const button = page.getByRole('button', { name: 'Log in', exact: true })
  const place = await button.boundingBox()

  await page.locator('input[type=password]').click()
  await expect(page.getByText('Email is required')).toBeVisible()
  await expect(page.getByText('Minimum 6 characters')).toBeVisible()
  expect(await button.boundingBox()).toEqual(place)
})

test('a device that signs in as a kiosk opens nothing else', async ({ page }) => {
  await page.goto('/login')
  await fillSignIn(page, 'manager')
  await page.getByLabel('Run in standalone mode only').check()
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/standalone-check-in')
  await page.goto('/profile')
  await expect(page).toHaveURL('/standalone-check-in')
})

test('nobody is signed out while the service is silent, and the work goes on when it is back', async ({
  page,
  service,
}) => {
  await page.clock.install()
  await signInByForm(page, 'manager')
  await listens(service, 'manager')

  const recover = service.fail('api/', 'silence')
  await page.goto('/gym/clients')
  await expect(page.getByRole('alert')).toContainText('We are currently having a problem')
  await page.clock.runFor(12_000)
  await expect(page).toHaveURL('/offline-backup')
  await expect(gymName(page)).toHaveText('Iron Vole Košice')

  recover()
  await page.goto('/gym/clients')
  await expect(page).toHaveURL('/gym/clients')
  await expect(gymName(page)).toHaveText('Iron Vole Košice')
})

test.describe('with the client on another origin than the service', () => {
  // The page shell is rewritten on its way, and so isn't taken for a local one.
  test.use({ serviceWorkers: 'block', permissions: ['local-network-access'] })

  test('staff sign in, get their pushes, and are sent away when their session is over', async ({ page, service }) => {
    const other = await createService({ clientOrigin: service.url })
    await page.route(`${service.url}/**`, async (route) => {
      if (route.request().resourceType() !== 'document') return route.continue()
      const shell = await (await route.fetch()).text()
      await route.fulfill({ contentType: 'text/html', body: shell.replace('location.origin', `'${other.url}'`) })
    })
    await signInByForm(page, 'manager')
    await expect(gymName(page)).toHaveText('Iron Vole Košice')
    await listens(other, 'manager')

    other.fail('api/v2/user', 401)
    await page.reload()
    await expect(page).toHaveURL('/login')
    const own = service.requests.map(({ path }) => path).filter((path) => !path.includes('/picture/')) // relative ones
    expect(own).toEqual([])
    await other.close()
  })
})

test('pushes come again after the service had refused them', async ({ page, service }) => {
  await page.clock.install()
  const recover = service.fail('broadcasting/auth', 500)
  const refused = page.waitForResponse(/broadcasting\/auth/)
  await signInByForm(page, 'manager')
  await refused
  recover()
  await page.clock.fastForward(11_000)
  await listens(service, 'manager')
})

test('each kind of failure has its own message', async ({ page, context, service }) => {
  await page.goto('/login')
  await fillSignIn(page, 'manager')
  const message = page.getByRole('status')
  const send = () => page.getByRole('button', { name: 'Log in', exact: true }).click()

  const recover = service.fail('api/v2/login', 503)
  await send()
  await expect(message).toContainText('We are currently having a problem connecting to our servers')
  recover()

  await context.setOffline(true)
  await send()
  await expect(message).toContainText('Your internet connection is unavailable')
})

test('a forgotten password is replaced by the e-mailed link', async ({ page, service }) => {
  await page.goto('/login')
  await page.getByText('Reset it').click()
  await page.getByLabel('Email', { exact: true }).fill('trainer@kavoro.example')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('status')).toContainText('The action was successful')

  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.goto(service.mails.at(-1)!)
  await expect(page.getByLabel('Password', { exact: true })).toBeFocused()
  const setPassword = async (password: string) => {
    await page.getByLabel('Password', { exact: true }).fill(password)
    await page.getByLabel('Repeat password', { exact: true }).fill(password)
    await page.keyboard.press('Enter')
  }
  await setPassword('short')
  await expect(page.getByRole('status')).toContainText('at least 6 characters')
  await setPassword('new-secret') // the link still holds
  await expect(page).toHaveURL('/login')

  const kept = await page.evaluate(async () => (await (await caches.open('pages')).keys()).map(({ url }) => url))
  expect(kept.filter((url) => /login|token/.test(url))).toEqual([])

  await page.getByLabel('Email', { exact: true }).fill('trainer@kavoro.example')
  await page.locator('input[type=password]').fill('new-secret')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/')
})

for (const trouble of ['full', 'refused'])
  test(`with local storage ${trouble} the sign-in page says so, and cookies sign in all the same`, async ({ page }) => {
    await page.addInitScript((isFull) => {
      const fill = () => {
        for (let size = 4_000_000; size >= 1; size = Math.floor(size / 2))
          try {
            localStorage.setItem(`filled ${size}`, 'x'.repeat(size))
          } catch {
            // the next one is smaller
          }
      }
      const refuse = () => {
        throw new DOMException('Access is denied', 'SecurityError')
      }
      if (isFull) fill()
      else Object.defineProperty(window, 'localStorage', { get: refuse })
    }, trouble === 'full')
    await page.goto('/login')
    await expect(page.getByText('The storage of this browser is full or blocked')).toBeVisible()
    await fillSignIn(page, 'manager')
    await page.keyboard.press('Enter')
    await expect(gymName(page)).toHaveText('Iron Vole Košice')
  })

test('whoever signs in after a colleague can type the password at once, and the focus stays in its field', async ({
  page,
}) => {
  await signInByForm(page)
  await page.goto('/logout')
  await page.getByRole('button', { name: 'Not you?' }).click()
  const password = page.locator('input[type=password]')
  await password.focus()
  await page.keyboard.type('demo-kavoro', { delay: 20 })
  await expect(password).toHaveValue('demo-kavoro')
  await expect(page.getByLabel('Email', { exact: true })).toHaveValue('')
})

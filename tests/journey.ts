import { test as base, type Page } from '@playwright/test'
import { createService, type Service } from '../service/server'

/** A journey has a service of its own, whose demo gym it may change and break. */
export const test = base.extend<{ service: Service }>({
  service: async ({}, use) => {
    const service = await createService({ client: process.env.CLIENT ?? 'dist' })
    await use(service)
    await service.close()
  },
  baseURL: ({ service }, use) => use(service.url),
})

export { expect } from '@playwright/test'

type Who = 'owner' | 'manager' | 'trainer' | 'operator'

export async function fillSignIn(page: Page, who: Who, password = 'demo-kavoro') {
  const email = page.getByLabel('Email', { exact: true })
  await email.click()
  await email.fill(`${who}@kavoro.example`)
  await page.locator('input[type=password]').fill(password)
}

/** The frame of the staff pages names the gym. */
export const gymName = (page: Page) => page.locator('.navigation-gym')

export async function signIn(page: Page, who: Who = 'owner') {
  await page.goto('/login')
  await fillSignIn(page, who)
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await page.waitForURL((url) => url.pathname !== '/login')
}

/** Holds back the answers to some requests until the returned function is called. */
export async function holdBack(page: Page, path: string | RegExp, isMeant: (body: string) => boolean = () => true) {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(path, async (route) => {
    if (isMeant(route.request().postData() ?? '')) await released
    await route.continue()
  })
  return release
}

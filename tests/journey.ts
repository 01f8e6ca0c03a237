import { expect, test as base, type Page } from '@playwright/test'
import { createService, type Service } from '../service/server'

/** A journey has a service of its own, whose demo gym it may change and break. */
export const test = base.extend<{ service: Service }>({
  service: async ({}, use) => {
    const service = await createService({ client: process.env.CLIENT ?? 'dist' })
    await use(service)
    await service.close()
  },
  /**
   * Menus and dialogs are there at once: the kit lets nobody press them while they grow. The robot then scrolls the page
   * and tries again, so that its press meets what has just moved.
   */
  context: async ({ context }, use) => {
    await context.addInitScript(() => {
      const { animate } = Element.prototype
      Element.prototype.animate = function (frames, options) {
        const appears = Array.isArray(frames) && frames[0]?.opacity === 0
        return animate.call(this, frames, appears ? { ...(options as KeyframeAnimationOptions), duration: 0 } : options)
      }
      const still = new CSSStyleSheet()
      still.replaceSync('[class*="-enter-active"] { transition: none !important }')
      document.adoptedStyleSheets = [still]
    })
    await use(context)
  },
  baseURL: ({ service }, use) => use(service.url),
})

export { expect }

export type Who = 'owner' | 'manager' | 'trainer' | 'operator'
const emailOf = (who: Who) => `${who}@kavoro.example`
const PASSWORD = 'demo-kavoro'

export async function fillSignIn(page: Page, who: Who, password = PASSWORD) {
  const email = page.getByLabel('Email', { exact: true })
  await email.click()
  await email.fill(emailOf(who))
  await page.locator('input[type=password]').fill(password)
}

/** The frame of the staff pages names the gym. */
export const gymName = (page: Page) => page.locator('.navigation-gym')

/** As a person does it, and as the phone shell needs it. */
export async function signInByForm(page: Page, who: Who = 'owner') {
  await page.goto('/login')
  await fillSignIn(page, who)
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await page.waitForURL((url) => url.pathname !== '/login')
}

/** Signs in beside the page, which takes a tenth of the time, and begins to open the first screen. */
export async function signIn(page: Page, who: Who = 'owner') {
  await page.request.get('/sanctum/csrf-cookie')
  const csrf = (await page.context().cookies()).find(({ name }) => name === 'XSRF-TOKEN')!
  const credentials = { email: emailOf(who), password: PASSWORD }
  const answer = await page.request.post('/api/v2/login', {
    data: credentials,
    headers: { 'X-XSRF-TOKEN': csrf.value },
  })
  expect(answer.ok()).toBe(true)
  await page.context().addCookies([{ ...csrf, name: 'auth._token.cookieSession', value: 'true' }])
  await page.goto('/', { waitUntil: 'commit' })
}

/** What is pushed before a page listens doesn't reach it. */
export function listens(service: Service, who: Who = 'owner') {
  const { id } = service.people.find(({ email }) => email === emailOf(who))!
  return expect.poll(() => service.sockets.isListening(id), `${who} listens`).toBe(true)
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

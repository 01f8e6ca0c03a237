import { expect, test as base, type Page } from '@playwright/test'
import { createService, type Service } from '../service/server'

/** A journey has a service of its own, whose demo gym it may change and break. */
export const test = base.extend<{ service: Service; opening: number }>({
  service: async ({}, use) => {
    const service = await createService({ client: process.env.CLIENT ?? 'dist' })
    await use(service)
    await service.close()
  },
  /**
   * How many milliseconds menus and dialogs take to open. Usually none: Playwright waits until what it presses stands
   * still. A journey that presses meanwhile, as people do, gives them plenty, and presses with `force`.
   */
  opening: [0, { option: true }],
  context: async ({ context, opening }, use) => {
    await context.addInitScript((duration) => {
      const { animate } = Element.prototype
      Element.prototype.animate = function (frames, options) {
        const appears = Array.isArray(frames) && frames[0]?.opacity === 0
        return animate.call(this, frames, appears ? { ...(options as KeyframeAnimationOptions), duration } : options)
      }
      const styles = new CSSStyleSheet()
      styles.replaceSync(`[class*="-enter-active"] {
        transition-delay: 0s !important;
        transition-duration: ${duration}ms !important;
      }`)
      document.adoptedStyleSheets = [styles]
    }, opening)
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

/** The name of the gym in the frame of the staff pages. */
export const gymName = (page: Page) => page.locator('.navigation-gym')

/** Signs in by the form, as people do. The phone shell can sign in only this way. */
export async function signInByForm(page: Page, who: Who = 'owner') {
  await page.goto('/login')
  await fillSignIn(page, who)
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await page.waitForURL((url) => url.pathname !== '/login')
}

/** Signs in without the form, in a tenth of the time, and opens the first screen without waiting for it. */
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

/** Waits until a person's page receives pushes. Call it before something is pushed: the page misses what came earlier. */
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

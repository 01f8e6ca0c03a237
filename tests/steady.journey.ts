import type { Page } from '@playwright/test'
import type { Service } from '../service/server'
import { expect, holdBack, signIn, test } from './journey'
import { openClass } from './months'

/**
 * Watches things from now on. What it gives tells, once they have changed or the sign has appeared, which of them a press
 * reaches as soon as people can see that. It ends when a press reaches all of them again.
 */
async function watchPresses(page: Page, things: string, sign?: string) {
  const watching = await page.evaluateHandle(
    ([things, sign]) => {
      const find = () => [...document.querySelectorAll(things)].slice(0, 4) // further ones may be out of sight
      const textsOf = (some: Element[]) => some.map((thing) => thing.textContent!.trim())
      const reached = () =>
        find().filter((thing) => {
          const { x, y, width, height } = thing.getBoundingClientRect()
          return thing.contains(document.elementFromPoint(x + width / 2, y + height / 2))
        })
      const frame = () => new Promise(requestAnimationFrame)
      const guards: Animation[] = []
      const { animate } = Element.prototype
      Element.prototype.animate = function (...how) {
        const animation = animate.apply(this, how)
        if (!JSON.stringify(how).includes('pointerEvents')) return animation
        guards.push(animation)
        animation.pause() // on a busy machine it would be over before the next frame
        return animation
      }
      const before = textsOf(find())
      const hasCome = () => (sign ? document.querySelector(sign) : textsOf(find()).join() !== before.join())
      async function watch() {
        while (!hasCome()) await frame()
        await frame()
        const [now, atOnce] = [textsOf(find()), textsOf(reached())]
        Element.prototype.animate = animate
        for (const guard of guards) guard.play()
        while (reached().length < find().length) await frame()
        return {
          now,
          atOnce,
          steady: now.slice(
            0,
            now.findIndex((text, index) => text !== before[index]),
          ),
        }
      }
      return { seen: watch() }
    },
    [things, sign] as const,
  )
  return () => watching.evaluate(({ seen }) => seen)
}

const searches: [place: string, results: string, open: (page: Page, service: Service) => Promise<unknown>][] = [
  [
    'the search above all pages',
    '.search-results .v-list-item--link',
    (page) => page.locator('.global-search input').click(),
  ],
  [
    'an open account',
    '.open-receipt-clients .v-list-item--link',
    async (page) => {
      await page.goto('/gym/warehouse/opened-receipts')
      await page.getByRole('button', { name: 'Open the account' }).click()
    },
  ],
  [
    'the sign-in for a class',
    '.v-autocomplete__content .v-list-item--link',
    async (page, service) => {
      await page.goto('/gym/events')
      await openClass(page, service, 'Spinning')
      await page.getByRole('button', { name: 'Sign in participant' }).click()
    },
  ],
  [
    'a registration in a franchise',
    '.v-combobox__content .v-list-item--link',
    async (page) => {
      await page.goto('/gym/clients')
      await page.getByRole('button', { name: 'Add client', exact: true }).click()
      await page.getByRole('button', { name: 'Search for franchise clients also' }).click()
      await page.getByRole('combobox', { name: 'Name and surname' }).click()
    },
  ],
]
for (const [place, results, open] of searches)
  test(`a late answer puts nobody under a press that was meant for somebody else: ${place}`, async ({
    page,
    service,
  }) => {
    service.gyms[1]!.clients = service.gyms[0]!.clients
    await signIn(page)
    await open(page, service)
    await page.keyboard.type('nov')
    await page.locator(results).nth(3).waitFor()
    const seen = await watchPresses(page, results)
    await page.keyboard.type('ák')
    const { atOnce, steady } = await seen()
    expect(atOnce, 'whoever stands where they stood is chosen at once').toEqual(steady)
  })

test('when a member signs out, the trainer marks nobody else as present or paid', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/events')
  await openClass(page, service, 'Spinning')
  const people = page.locator('.participants-list > li')
  await people.nth(2).waitFor()
  await page.route('**/participants', async (route) => {
    const data = await (await route.fetch()).json()
    data.clients.splice(1, 1)
    await route.fulfill({ json: data })
  })
  const seen = await watchPresses(page, '.participants-list > li')
  await people
    .first()
    .getByRole('button', { name: /Present|Absent/ })
    .click()
  const { now, atOnce } = await seen()
  expect(atOnce, 'the sheet shrinks, so that only the rows above have moved').toEqual(now.slice(1))
})

test('the notice of an earned discount puts no other field under a press when it comes late, and swallows none otherwise', async ({
  page,
  service,
}) => {
  const member = service.gyms[0]!.clients.find(({ id }) => id % 10 === 1)!
  const form = page.getByRole('dialog')
  const choose = () => page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
  await signIn(page)
  const answer = await holdBack(page, '**/ticket-rewards')
  await page.goto(`/gym/clients/${member.id}`)
  await page.getByRole('button', { name: 'Add membership' }).last().click()
  await choose()
  await form.getByLabel('Paid in cash').waitFor()
  const late = await watchPresses(page, '.v-form .field-grid > *', '.v-form .v-alert')
  answer()
  expect((await late()).atOnce).toEqual([])

  await form.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Add membership' }).last().click()
  await form.locator('.v-alert').waitFor({ state: 'attached' })
  const early = await watchPresses(page, '.cash-panel input', '.cash-panel')
  await choose()
  expect((await early()).atOnce).toHaveLength(1)
})

for (const scroll of [0, 200])
  test(`a warning takes no press${scroll ? ' and swallows none, once the page has been scrolled' : ''}`, async ({
    page,
    service,
  }) => {
    await signIn(page)
    await page.locator('.beep-request').first().waitFor()
    await page.evaluate((y) => scrollTo(0, y), scroll)
    const seen = await watchPresses(page, '.beep-request', '.application-main .v-alert--variant-flat')
    service.fail('broadcasting/auth', 403)
    service.sockets.drop()
    const { now, atOnce } = await seen()
    expect(atOnce).toEqual(scroll ? now : [])
  })

test('a new version is announced where it covers no button, and Escape goes on closing the open dialog', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await page.clock.install()
  await signIn(page)
  await page.goto('/gym/clients')
  const add = page.getByRole('button', { name: 'Client', exact: true })
  await add.click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.route('/version.txt', (route) => route.fulfill({ body: 'newer' }))
  await page.clock.runFor(60_000)
  await expect(page.getByText('New app version available')).toBeVisible()
  await page.clock.runFor(1000) // the kit finds out a moment later what lies on top
  await page.keyboard.press('Escape')
  await page.clock.runFor(1000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await add.click()
  await expect(page.getByRole('dialog')).toBeVisible()
})

test('a card of fields opens beside the sale that it belongs to, and the page stays where it is', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/stats/sales')
  const change = page.getByRole('button', { name: 'Change payment method' }).last()
  await change.scrollIntoViewIfNeeded()
  const scrolled = await page.evaluate(() => scrollY)
  expect(scrolled).toBeGreaterThan(100)
  await change.click()
  await expect(page.locator('.v-menu :focus')).toBeVisible()
  expect(await page.evaluate(() => scrollY)).toBe(scrolled)
})

import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import type { Router } from 'vue-router'
import { expect, signIn, test } from './journey'

const WCAG = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']
/**
 * Who chose their colours: a gym those of its classes and resources, writers those of their texts. What is hidden or past
 * stands back until somebody points at it.
 */
const OWN_COLORS = ['[class*=text-primary-typography]', '.rich-text', '.post-hidden', '.improvement-over']
const WAITING = '.records-waiting, .skeleton, .v-skeleton-loader, [aria-busy=true]:not([role=status])'

/** Whose records the screens show that are about one of them; the others are about the first one. */
const records: Record<string, string> = { '/gym/clients/:id': '1001', '/gym/clients/:id/membership-payments': '1001' }

declare global {
  interface Element {
    /** The running client. */
    __vue_app__: { config: { globalProperties: { $router: Router } } }
  }
}

/** The screens of the running client's route table, so that those of new areas come along by themselves. */
const screensOf = (page: Page) =>
  page.locator('#app').evaluate((client) =>
    client.__vue_app__.config.globalProperties.$router
      .getRoutes()
      .filter(({ redirect, meta }) => !redirect && !['print', 'presentation', 'default'].includes(String(meta.layout)))
      .map(({ path }) => path),
  )

/** Whether the account may open the screen. */
const open = (page: Page, path: string) =>
  page.locator('#app').evaluate(
    async (client, [path, id]) => {
      const { $router } = client.__vue_app__.config.globalProperties
      await $router.push(path!.replace(':id', id!))
      return $router.currentRoute.value.matched[0]?.path === path
    },
    [path, records[path] ?? '1'],
  )

/** What somebody can't read, reach or hear there, once everything is in its place. */
async function faultsOf(page: Page, part: string) {
  await expect(page.locator(WAITING)).toHaveCount(0)
  await page.evaluate(async () => {
    // What has just come begins to appear a frame later.
    for (let frame = 0; frame < 3; frame++) {
      const ending = document.getAnimations().filter(({ effect }) => effect!.getComputedTiming().endTime !== Infinity)
      await Promise.allSettled(ending.map(({ finished }) => finished))
      await new Promise(requestAnimationFrame)
    }
  })
  const { violations } = await new AxeBuilder({ page })
    .withTags(WCAG)
    .include(part)
    .exclude(OWN_COLORS.join())
    .analyze()
  return violations.map(({ help, nodes }) => `${help}: ${nodes.map(({ html }) => html).join('\n')}`)
}

for (const who of ['owner', 'operator'] as const)
  for (const theme of ['light', 'dark'])
    test(`every screen of the ${who} can be read, reached and heard: ${theme}`, async ({ page }) => {
      test.slow()
      await page.emulateMedia({ reducedMotion: 'reduce' })
      await page.addInitScript((isDark) => localStorage.setItem('auth.themeDark', String(isDark)), theme === 'dark')
      await page.goto('/login')
      expect.soft(await faultsOf(page, 'html'), '/login').toEqual([])
      await signIn(page, who)
      await expect(page.locator('html')).toHaveAttribute('data-theme', who === 'operator' ? 'dark' : theme)
      if (who === 'owner') await page.locator('.beep-request').first().waitFor() // the last to come
      expect.soft(await faultsOf(page, 'html'), 'the frame').toEqual([])
      const isOwn = (path: string) => path.startsWith('/administration') === (who === 'operator')
      for (const path of (await screensOf(page)).filter(isOwn))
        if (await open(page, path)) expect.soft(await faultsOf(page, 'main'), path).toEqual([])
    })

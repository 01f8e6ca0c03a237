import type { Page } from '@playwright/test'
import type { App } from 'vue'
import type { Router } from 'vue-router'
import type { ThemeInstance } from 'vuetify'

/** What a screen shows while it loads. */
export const WAITING =
  '.records-waiting, .skeleton, .v-skeleton-loader, .v-btn--loading, [aria-busy=true]:not([role=status])'

/** The ids for screens that show a single record. Those that aren't listed show the record with the id 1. */
const records: Record<string, string> = {
  '/gym/clients/:id': '1001',
  '/gym/clients/:id/membership-payments': '1001',
  '/gym/administration/online-payments/:id': 'ch_demo1900',
}

declare global {
  interface Element {
    /** The running client. */
    __vue_app__: App & { config: { globalProperties: { $router: Router } } }
  }
}

/** The screens of the running client's route table, so that those of new areas come along by themselves. */
export const screensOf = (page: Page) =>
  page.locator('#app').evaluate((client) =>
    client.__vue_app__.config.globalProperties.$router
      .getRoutes()
      .filter(({ redirect, meta }) => !redirect && !['print', 'presentation', 'default'].includes(String(meta.layout)))
      .map(({ path }) => path),
  )

/** Opens a screen, and tells whether the account may see it. */
export const open = (page: Page, path: string) =>
  page.locator('#app').evaluate(
    async (client, [path, id]) => {
      const { $router } = client.__vue_app__.config.globalProperties
      await $router.push(path!.replace(':id', id!))
      return $router.currentRoute.value.matched[0]?.path === path
    },
    [path, records[path] ?? '1'],
  )

/** Changes the running client's theme, without the menu that does so. */
export const changeTheme = (page: Page, theme: 'light' | 'dark') =>
  page.locator('#app').evaluate((client, name) => {
    const themeOfKit = Symbol.for('vuetify:theme')
    const { change } = client.__vue_app__._context.provides[themeOfKit] as ThemeInstance
    change(name)
  }, theme)

import { createServer, type ViteDevServer } from 'vite'
import { expect, test } from './journey'

/** The development server, with a shared component on the sign-in page that nobody has imported there. */
let server: ViteDevServer
test.describe.configure({ mode: 'default' })
test.beforeAll(async () => {
  const addComponent = {
    name: 'add-component',
    enforce: 'pre' as const,
    transform: (code: string, id: string) =>
      id.endsWith('/LoginPage.vue')
        ? code.replace('</v-row>', '$&<partials-warehouse-unit-prettifier v-once :amount="1500" unit="Gram" />')
        : null,
  }
  server = await createServer({
    cacheDir: 'node_modules/.vite-journey',
    logLevel: 'error',
    server: { port: 0 },
    plugins: [addComponent],
  })
  await server.listen()
})
test.afterAll(() => server.close())

const developed = () => server.resolvedUrls!.local[0]!

test('whoever develops sees the same fields as people do', async ({ page, service }) => {
  const markupAt = async (address: string) => {
    await page.goto(new URL('/login', address).href)
    await expect(page.getByLabel('Email', { exact: true })).toBeFocused()
    return page.locator('.v-text-field').first().innerHTML()
  }
  expect(await markupAt(developed())).toBe(await markupAt(service.url))
})

test('a page that is opened by its address shows shared components without an import', async ({ page }) => {
  await page.goto(`${developed()}login`)
  await expect(page.getByText('(1.5\u00a0kg)')).toBeVisible()
})

import { createServer, type ViteDevServer } from 'vite'
import { expect, test } from './journey'

let server: ViteDevServer
test.describe.configure({ mode: 'default' })
test.beforeAll(async () => {
  server = await createServer({ logLevel: 'error', server: { port: 0 } })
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

import type { Page } from '@playwright/test'
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { expect, signIn, test } from './journey'

/** Rolls of receipt printers, and an ordinary sheet, in millimetres. */
const papers = [
  [58, 200],
  [80, 200],
  [210, 297],
] as const

/** The lines of each page of the printed paper, as far as they are on it. */
async function print(page: Page, [width, height]: (typeof papers)[number]) {
  const data = new Uint8Array(await page.pdf({ width: `${width}mm`, height: `${height}mm` }))
  const paper = await getDocument({ data, verbosity: 0 }).promise
  return Promise.all(
    Array.from({ length: paper.numPages }, async (_, index) => {
      const sheet = await paper.getPage(index + 1)
      const [, , right, top] = sheet.view as [number, number, number, number]
      const lines = new Map<number, string>()
      for (const item of (await sheet.getTextContent()).items) {
        if (!('str' in item)) continue
        const [x, y] = item.transform.slice(4) as [number, number]
        if (x + item.width > right || y < 0 || y > top) continue
        lines.set(Math.round(y), (lines.get(Math.round(y)) ?? '') + item.str)
      }
      return [...lines.values()].map((line) => line.replace(/\s+/g, ' ').trim()).filter(Boolean)
    }),
  )
}

test.beforeEach(({ context }) =>
  context.addInitScript(() => (window.print = () => document.body.setAttribute('data-printed', 'yes'))),
)

test('a long receipt ends with its total, and all its amounts are whole', async ({ page, service }) => {
  const gym = service.gyms[0]!
  gym.settings.tax_payer = true
  const order = gym.orders[0]!
  const [item] = order.items
  const pivot = { ...item!.pivot, quantity: 1, price: 1249.9, discount_percent: 0, vat_amount: 23 }
  order.items = Array.from({ length: 40 }, () => ({ ...item!, name: 'Annual', pivot }))
  order.total_price_discounted = 49996
  await signIn(page)
  await page.goto(`/print?type=order&id=${order.id}`)
  await expect(page.locator('[data-printed]')).toHaveCount(1)
  for (const paper of papers) {
    const pages = await print(page, paper)
    const lines = pages.flat()
    expect(pages.length).toBeGreaterThan(1)
    expect(lines.filter((line) => /^1016.18 € ?23% ?1249.90 €$/.test(line))).toHaveLength(40)
    expect(lines.filter((line) => line.includes('49996'))).toHaveLength(1)
    expect(lines.at(-1)).toMatch(/^Total ?49996.00 €$/)
  }
})

test('the receipt of a card terminal has its amounts on every paper', async ({ page }) => {
  const value = ['AMOUNT:                    1249.90 EUR', 'VISA               **** **** **** 4471'].join('\n')
  const query = new URLSearchParams({
    print_merchant: 'true',
    receipts: JSON.stringify([{ recipient: { name: 'merchant' }, value }]),
  })
  await page.goto(`/print/wordline?${query}`)
  await expect(page.getByText('AMOUNT')).toBeVisible()
  for (const paper of papers)
    expect((await print(page, paper)).flat()).toEqual(['AMOUNT: 1249.90 EUR', 'VISA **** **** **** 4471'])
})

import type { Page } from '@playwright/test'
import { moveCash } from '../service/till'
import { expect, holdBack, signIn, test } from './journey'
import { open, screensOf } from './screens'

const WAITING = '.records-waiting, .skeleton, .v-skeleton-loader, .records-area[aria-busy=true]'
const MONEY = /price|amount|total|paid|_state|sum$|cost|profit|net$|fee/

/** Makes an answer longer to read: amounts as in a currency of small value, and times with "am" and "pm". */
function lengthened(value: unknown, key = ''): unknown {
  if (Array.isArray(value)) return value.map((one) => lengthened(one, key))
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, lengthened(one, name)]))
  if (key === 'time_format') return '12h'
  if (!MONEY.test(key) || key.endsWith('_id') || key.endsWith('_at')) return value
  if (typeof value === 'number') return value * 25
  return typeof value === 'string' && /^-?\d+\.\d\d$/.test(value) ? (Number(value) * 25).toFixed(2) : value
}

/** The texts that reach out of their cell, or are cut in it. What has a tip may end in dots. */
const cutTexts = (page: Page, cells = '.records-table :is(th, td)') =>
  page.locator('body').evaluate((body, cells) => {
    const cut = new Set<string>()
    for (const cell of body.querySelectorAll(cells)) {
      const texts = document.createTreeWalker(cell, NodeFilter.SHOW_TEXT)
      while (texts.nextNode()) {
        const range = document.createRange()
        range.selectNodeContents(texts.currentNode)
        const text = range.getBoundingClientRect()
        if (!text.width || texts.currentNode.parentElement!.closest('.copy-text, [title]')) continue
        for (let box = texts.currentNode.parentElement!; ; box = box.parentElement!) {
          const { left, right } = box.getBoundingClientRect()
          const clips = box === cell || getComputedStyle(box).overflowX !== 'visible'
          if (clips && (text.left < left - 1 || text.right > right + 1)) cut.add(texts.currentNode.textContent!.trim())
          if (box === cell) break
        }
      }
    }
    return [...cut]
  }, cells)

for (const who of ['owner', 'operator'] as const)
  test(`no name, number or amount is cut in the lists of the ${who} on a small screen`, async ({ page }) => {
    test.slow()
    await page.setViewportSize({ width: 1280, height: 800 })
    await page.addInitScript(() => localStorage.setItem('auth.language', 'pl'))
    await page.route('**/api/v2/{owner,manager,admin}/**', async (route) => {
      const answer = await route.fetch()
      if (!answer.headers()['content-type']?.includes('json')) return route.fulfill({ response: answer })
      await route.fulfill({ response: answer, json: lengthened(await answer.json()) })
    })
    await signIn(page, who)
    await page.locator('main').waitFor()
    const isOwn = (path: string) => path.startsWith('/administration') === (who === 'operator')
    for (const path of (await screensOf(page)).filter(isOwn)) {
      if (!(await open(page, path))) continue
      const tabs = page.locator('main').getByRole('tab')
      await expect(page.locator(WAITING)).toHaveCount(0)
      for (let tab = 0; tab < Math.max(await tabs.count(), 1); tab++) {
        if (await tabs.count()) await tabs.nth(tab).click()
        await expect(page.locator(WAITING)).toHaveCount(0)
        await expect.soft.poll(() => cutTexts(page), { message: `${path}, tab ${tab + 1}` }).toEqual([])
      }
    }
  })

test('a list follows a tablet that is turned', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(page)
  await page.goto('/gym/stats/sales')
  await expect(page.locator(WAITING)).toHaveCount(0)
  await page.setViewportSize({ width: 800, height: 1280 })
  await expect.poll(() => page.evaluate(() => document.documentElement.scrollWidth)).toBe(800)
})

test('the amounts of all records stand in one line at the right of a phone', async ({ page, service }) => {
  for (const amount of [5, 1000]) moveCash(service.gyms[0]!, service.people[0]!, null, amount) // nothing is sold at night
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn(page)
  for (const path of ['/gym/tickets', '/gym/warehouse/cash-register', '/gym/stats/charts?navigation=employees']) {
    await page.goto(path)
    const amounts = page.locator('main tbody td.holds-amount')
    await amounts.first().waitFor()
    const ends = await amounts.evaluateAll((cells) =>
      cells.map((cell) => {
        const value = document.createRange()
        value.selectNodeContents(cell)
        return Math.round(value.getBoundingClientRect().right)
      }),
    )
    expect(new Set(ends).size, path).toBe(1)
  }
})

test('the values of a record stand level on a tablet, and none of their titles is cut', async ({ page }) => {
  await page.setViewportSize({ width: 820, height: 1180 })
  await page.addInitScript(() => localStorage.setItem('auth.language', 'sk'))
  await signIn(page)
  for (const path of [
    '/gym/administration/online-payments?navigation=comgate-payments',
    '/gym/employees?navigation=employees',
    '/gym/communication',
  ]) {
    await page.goto(path)
    const record = page.locator('.records-stacked tbody:not(.records-waiting) tr').first()
    await record.waitFor()
    const { heights, cut } = await record.evaluate((row: HTMLTableRowElement) => {
      for (const button of row.querySelectorAll('button')) button.focus() // scrolls a cell whose button is cut off
      const pen = document.createElement('canvas').getContext('2d')!
      const values = [...row.cells].slice(1).filter((cell) => !cell.matches('.record-actions'))
      const level = values.filter(({ offsetTop }) => offsetTop === values[0]!.offsetTop)
      const isCut = (cell: HTMLElement) => {
        const { fontSize, fontFamily } = getComputedStyle(cell, '::before')
        pen.font = `${fontSize} ${fontFamily}`
        return pen.measureText(cell.dataset.title ?? '').width > cell.clientWidth
      }
      return {
        heights: level.map((cell) => {
          const text = document.createRange()
          const texts = document.createTreeWalker(cell, NodeFilter.SHOW_TEXT)
          while (texts.nextNode() && !texts.currentNode.textContent!.trim());
          text.selectNode(texts.currentNode)
          const { top, bottom } = text.getClientRects()[0]!
          return (top + bottom) / 2
        }),
        cut: values.filter(isCut).map(({ dataset }) => dataset.title),
      }
    })
    expect(Math.max(...heights) - Math.min(...heights), path).toBeLessThan(3)
    expect(cut, path).toEqual([])
  }
})

test('long names are whole beside the button that lets somebody in, in the history of lockers and in a sale', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  const gym = service.gyms[0]!
  for (const { user } of gym.clients) user.name = `${user.name}-Dobrovodská Krajčíovičová`
  for (const product of gym.products) product.name += ' with forest berries, without sugar'
  await signIn(page)
  for (const cells of ['.beep-request > div', '.waiting-beep > div']) {
    await page.locator(cells).first().waitFor()
    expect(await cutTexts(page, cells)).toEqual([])
  }
  await open(page, '/gym/locker-groups/history')
  await page.locator('.locker-record').first().waitFor()
  expect(await cutTexts(page, '.locker-record')).toEqual([])

  await open(page, '/gym/warehouse/opened-receipts')
  await page.getByRole('button', { name: 'Issue a one-time bill' }).click()
  await page.locator('.product-chip').first().waitFor()
  expect(await cutTexts(page, '.product-chip')).toEqual([])
})

test('on a phone, what stands in place of records that still load is as high as they are', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn(page)
  await page.locator('main').waitFor()
  const release = await holdBack(page, '**/api/v2/manager/orders*')
  await open(page, '/gym/stats/sales')
  const record = page.locator('.records-table > tbody > tr').first()
  const heightOf = async () => (await record.boundingBox())!.height
  await page.locator('.records-stacked .records-waiting').waitFor()
  const waiting = await heightOf()
  release()
  await expect(page.locator('.records-waiting')).toHaveCount(0)
  expect(Math.abs((await heightOf()) - waiting)).toBeLessThan(30) // a long name may take a second line
})

test('the arrow to the next page can be pressed again without looking, although each page begins at its top', async ({
  page,
}) => {
  await page.clock.install()
  await signIn(page)
  await page.goto('/gym/clients?count=10')
  await page.setViewportSize({ width: 1440, height: 500 })
  const next = page.getByRole('button', { name: 'Next page' })
  await next.hover()
  const { x, y, width, height } = (await next.boundingBox())!
  await page.clock.pauseAt(Date.now() + 60_000) // a busy machine would be too slow for somebody who presses quickly
  for (const first of [11, 21, 31]) {
    await page.mouse.click(x + width / 2, y + height / 2)
    await expect(page.locator('.table-pages')).toContainText(`${first} - `)
    await page.clock.runFor(500)
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)
  }
  await expect(page).toHaveURL(/clients\?/)
})

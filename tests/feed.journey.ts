import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { posts } from '../service/demo/posts'
import { expect, holdBack, signIn, test } from './journey'

test('the owner reads why a post was reported, and hides it', async ({ page }) => {
  await signIn(page)
  await page.goto('/social')
  const post = page.getByRole('article').first()
  await post.getByRole('button', { name: 'Reports (3)' }).click()
  await expect(page.getByText('This is rude to the staff')).toBeVisible()
  await page.keyboard.press('Escape')

  await post.getByRole('button', { name: 'Action' }).click()
  await page.getByText('Hide post').click()
  await expect(page.getByText('The action was successful')).toBeVisible()
  await page.reload()
  await post.getByRole('button', { name: 'Action' }).click()
  await expect(page.getByText('Show post')).toBeVisible()
})

test('the feed goes on as far as somebody scrolls, and shows what was chosen last', async ({ page }) => {
  await signIn(page)
  await page.goto('/social')
  const posts = page.getByRole('article')
  await expect(async () => {
    await page.mouse.wheel(0, 5000)
    await expect(posts).toHaveCount(22, { timeout: 500 })
  }).toPass()

  const release = await holdBack(page, '**/posts/index', (body) => body.includes('"story"'))
  await page.getByText('Fitness journey', { exact: true }).first().click()
  await page.getByText('Questions', { exact: true }).click()
  release()
  await expect(posts).toHaveCount(3)
  await expect(posts.getByText('# Question about your gym')).toHaveCount(3)
})

for (const hasWorker of [true, false])
  test.describe(hasWorker ? 'with the worker' : 'without the worker', () => {
    test.use({ serviceWorkers: hasWorker ? 'allow' : 'block' })

    test('a picture in a post can not open a door of the gym, and other pictures are shown', async ({
      page,
      service,
    }) => {
      const door = '/api/v2/owner/lock-points/1/cloud-unlock'
      const icon = readFileSync('static/icons/icon_64x64.png')
      const referrers: unknown[] = []
      const host = createServer(({ url, headers }, answer) => {
        referrers.push(headers.referer)
        if (url === '/trap')
          return answer.writeHead(302, { Location: service.url + door, 'Access-Control-Allow-Origin': '*' }).end()
        if (url === '/open') answer.setHeader('Access-Control-Allow-Origin', '*')
        return answer.setHeader('Content-Type', 'image/png').end(icon)
      }).listen()
      await once(host, 'listening')
      const address = `http://localhost:${(host.address() as AddressInfo).port}`
      const names = ['trap', 'open', 'closed']
      posts(service.gyms[0]!)[0]!.text = names.map((name) => `<img alt="${name}" src="${address}/${name}">`).join('')

      await signIn(page)
      if (hasWorker) await page.waitForFunction(() => navigator.serviceWorker.controller)
      await page.goto('/social')
      const isSeen = (name: string) =>
        page.getByAltText(name).evaluate((picture) => (picture as HTMLImageElement).naturalWidth > 0)
      await expect.poll(() => isSeen('open')).toBe(true)
      await expect.poll(() => isSeen('closed')).toBe(hasWorker)
      await expect.poll(() => service.requests.some(({ path }) => path === door)).toBe(true)
      expect(service.requests.find(({ path }) => path === door)!.headers.has('cookie')).toBe(false)
      expect(referrers.some(Boolean)).toBe(false)
      host.close()
    })
  })

test('a link in a post leads to other sites and to pages, but never to what the service does for whoever opens it', async ({
  page,
  service,
}) => {
  const { host } = new URL(service.url)
  const own = [
    '/api/v2/owner/lock-points/1/cloud-unlock',
    'logout',
    'http:impersonate/stop',
    `//${host.toUpperCase()}/sanctum/csrf-cookie`,
    `HTTP://eva@${host.replace('1', '%31')}/api`,
    `\\\\${host}\\api`,
    `https://${host}/api`,
  ]
  const others = [
    '/gym/events?date=2026-12-24',
    'https://photos.example/?from=/api',
    '//photos.example',
    'mailto:eva@photos.example',
  ]
  posts(service.gyms[0]!)[0]!.text = [...own, ...others]
    .map((address) => `<a href="${address}">our photos</a><map><area href="${address}"></map>`)
    .join('')
  await signIn(page)
  await page.goto('/social')
  await expect(page.getByText('our photos')).toHaveCount(own.length + others.length)
  const kept = await page
    .locator('.rich-text :is(a, area)')
    .evaluateAll((all) => all.map((link) => link.getAttribute('href')).filter(Boolean))
  expect(kept).toEqual(others.flatMap((address) => [address, address]))
})

test('comments of two posts opened quickly don’t mix, nor does what was typed there', async ({ page, service }) => {
  const written = 'We warm up first.\n\nThen we lift.'
  const { comments } = posts(service.gyms[0]!).find((post) => post.comments.length === 4)!
  comments[0]!.text = written
  comments[1]!.text = '<p>Who warms up?</p><p>I do.</p>'
  await signIn(page)
  await page.goto('/social')
  const commentsOf = (count: number) => page.getByRole('button', { name: `Comments (${count})`, exact: true }).first()
  const dialog = page.getByRole('dialog')
  const field = dialog.getByLabel('Write a comment')

  const short = page.locator('.post-comment', { hasText: 'Who warms up?' })
  await expect(short, 'paragraphs stay apart').toHaveText(/up\?\s+I do/, { useInnerText: true })

  const slow = '**/posts/1002/comments/index'
  const release = await holdBack(page, slow)
  await commentsOf(19).click()
  await dialog.getByRole('button', { name: 'Close' }).click()
  await commentsOf(4).click()
  await expect(dialog.getByText('Comments (4)')).toBeVisible()
  const answer = page.waitForResponse(slow)
  release()
  await answer
  await expect(dialog.getByText('Comments (4)')).toBeVisible()

  const correct = async () => {
    await dialog.getByRole('button', { name: 'Action' }).first().click()
    await page.getByText('Update', { exact: true }).click()
    await expect(field).toHaveValue(written)
  }
  await field.fill('We begin')
  await correct()
  await dialog.getByRole('button', { name: 'Cancel' }).first().click()
  await expect(field, 'what was begun before goes on').toHaveValue('We begin')
  await correct()
  await dialog.getByRole('button', { name: 'Close' }).click()
  await commentsOf(19).click()
  await expect(field).toHaveValue('')
  await field.fill('Thank you all!')
  await page.keyboard.press('Enter')
  await expect(dialog.getByText('Thank you all!')).toBeVisible()
  await dialog.getByRole('button', { name: 'Close' }).click()
  await expect(commentsOf(20)).toBeVisible()
})

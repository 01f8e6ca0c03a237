import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './journey'

const figure = (page: Page, title: string) =>
  page
    .locator('.figure-row', { has: page.getByText(title, { exact: true }) })
    .locator('strong')
    .last()

test('on a slow line, an owner never sees the figures of one period under the days of another', async ({ page }) => {
  async function choose(range: string) {
    const option = page.getByRole('option', { name: range, exact: true })
    // A page that has just opened takes the focus, which closes the list.
    await expect(async () => {
      if (!(await option.isVisible())) await page.locator('.filter-fields .v-field').click()
      await option.click({ timeout: 2000 })
    }).toPass()
  }
  const visits = figure(page, 'Total number of visits')
  await signIn(page)
  await page.getByRole('link', { name: 'Charts', exact: true }).click()
  await expect(visits).toHaveText(/^[1-9]\d*$/)

  const isThisYear = (body?: string | null) => Boolean(body?.includes(`"${new Date().getFullYear()}-01-01"`))
  const release = await holdBack(page, '**/owner/stats/basic', isThisYear)
  const asked = page.waitForRequest((request) => isThisYear(request.postData()))
  await choose('This year')
  await expect(visits).toHaveText('')
  await asked
  await choose('Last year')
  await expect(visits).toHaveText(/\d/)
  const former = (await visits.textContent())!

  const late = page.waitForResponse((response) => isThisYear(response.request().postData()))
  release()
  await (await late).finished()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(visits).toHaveText(former)
  await choose('This year')
  await expect(visits).toHaveText(/^[1-9]\d*$/)
  await expect(visits).not.toHaveText(former)
})

test('a text of the service keeps its bold words, but no other HTML that could do harm', async ({ page }) => {
  await signIn(page)
  await page.route('**/owner/stats/basic', async (route) => {
    const response = await route.fetch()
    const stats = await response.json()
    stats.stats_clients.registeredClientsDescription =
      'Before: <b onclick="alert()" style="color:red">33</b><br><a href="//x.example">more</a><img src="x" onerror="alert()">'
    await route.fulfill({ response, json: stats })
  })
  await page.goto('/gym/stats/charts')
  const text = page.locator('.figure-row', { hasText: 'New clients in the period' }).locator('.text-body-medium > div')
  await expect(text).toContainText('Before')
  expect(await text.innerHTML()).toBe('Before: <b>33</b><br>more')
})

test('an owner finds out which classes bring money, and downloads the statistics', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/stats/charts?navigation=events')
  await page.getByRole('button', { name: 'Simona Kučerová' }).click()
  await expect(page.getByRole('row', { name: /^Mobility with Simona/ })).toContainText('€')
  await page.getByRole('button', { name: 'Attendance', exact: true }).click()
  await expect(page.getByRole('heading', { name: 'Real attendance of all events' })).toBeVisible()

  const all = Number(await figure(page, 'Total number of events').textContent())
  await page.locator('.v-select', { hasText: 'Trainer' }).locator('.v-field').click()
  await page.getByRole('option', { name: 'Simona Kučerová' }).click()
  await expect(page.getByRole('button', { name: 'Martin Hudák' })).toHaveCount(0)
  await expect.poll(async () => Number(await figure(page, 'Total number of events').textContent())).toBeLessThan(all)

  await page.getByRole('button', { name: 'Export statistics' }).click()
  const saved = page.waitForEvent('download')
  await page.getByText('By trainer').click()
  expect(await readFile(await (await saved).path(), 'utf8')).toContain('Martin Hudák')
  await expect(page.getByText('By trainer')).toBeHidden()
})

test('a manager without the right can’t open the statistics by their address either', async ({ page, service }) => {
  await signIn(page, 'manager')
  for (const path of ['charts?navigation=employees', 'log', 'on-these-days', 'non-clients-attendance']) {
    await page.goto(`/gym/stats/${path}`)
    await page.waitForURL((url) => url.pathname === '/')
  }
  expect(service.requests.filter(({ path }) => path.includes('/owner/stats/'))).toEqual([])
})

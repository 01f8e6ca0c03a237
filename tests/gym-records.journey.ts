import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './journey'

const rows = (page: Page) => page.locator('.records-table tbody:not(.records-waiting) tr')
async function choose(page: Page, field: number, name: string) {
  await page.locator('.filter-fields .v-field').nth(field).click()
  await page.getByRole('option', { name, exact: true }).click()
}

test('the visits of each hour are those of the period chosen last, and a correction is kept', async ({ page }) => {
  await signIn(page)
  function isOfLastMonth(body: string) {
    const { date_from, date_to } = JSON.parse(body)
    return date_from !== date_to
  }
  const release = await holdBack(page, '**/api/**/non-clients-attendance?*', isOfLastMonth)
  await page.goto('/gym/stats/non-clients-attendance')
  await expect(rows(page).last()).toContainText(':00 - ')

  await choose(page, 0, 'Last month')
  await expect(rows(page)).toHaveCount(0)
  await choose(page, 0, 'Yesterday')
  await expect(rows(page)).toHaveCount(20)
  const newest = rows(page).first()
  const shown = await newest.textContent()
  expect(shown).toContain('23:00 - 00:00')
  const late = page.waitForResponse((response) => isOfLastMonth(response.request().postData() ?? '{}'))
  release()
  await late
  await expect(newest).toHaveText(shown!)

  await newest.getByRole('button', { name: 'men: +1' }).first().click()
  await expect(newest).toContainText('Original state: 0')
  await newest.getByRole('button', { name: 'Save' }).click()
  await expect(newest).not.toContainText('Original state')
  await page.reload()
  const men = newest.locator('output').first()
  await expect(men).toHaveText('1')

  const save = await holdBack(page, /non-clients-attendance\/\d+$/)
  await newest.getByRole('button', { name: 'men: +1' }).first().click()
  await newest.getByRole('button', { name: 'Save' }).click()
  await page.locator('.page-header-dial button').first().click()
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect(men, 'a refresh beside it brings the stored count').toHaveText('1')
  save()
  await expect(men).toHaveText('2')

  await newest.getByRole('button', { name: 'men: +1' }).first().click()
  await page.getByRole('link', { name: 'Clients', exact: true }).click()
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await expect(men, 'a link asks before it leads away from it').toHaveText('3')

  await choose(page, 0, 'Last month')
  await page.getByRole('button', { name: 'Continue editing' }).click()
  await expect(page.locator('.filter-fields'), 'so does another period').toContainText('Yesterday')
  await expect(men).toHaveText('3')
  await choose(page, 0, 'Last month')
  await page.getByRole('button', { name: 'Discard changes' }).click()
  await expect(newest).not.toHaveText(shown!)
})

test('an owner looks up what a manager did, and returns from a client to the same page', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/stats/log')
  const entries = page.locator('.activity')
  await expect(entries).toHaveCount(20)
  await choose(page, 0, 'Last 30 days')
  await choose(page, 1, 'Martin Hudák')
  await expect(entries.getByText('Recorded by: Martin Hudák')).toHaveCount(20)
  await page.getByRole('button', { name: 'Next' }).click()
  await expect(page.getByRole('button', { name: 'Previous' })).toBeEnabled()
  const shown = await entries.allTextContents()
  await entries.first().locator('.activity-time a').click()
  await expect(page).toHaveURL(/clients\/\d+/)
  await page.goBack()
  await expect(entries).toHaveText(shown)
  await page.getByRole('link', { name: 'Activity log' }).first().click()
  await expect(page.getByRole('button', { name: 'Previous' }), 'the link leads to the first page').toBeDisabled()
  await expect(entries).toHaveCount(20)
})

test('a manager without the right reaches no figures, also by their address', async ({ page }) => {
  await signIn(page, 'manager')
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/owner/stats/') && asked.push(request.url()))
  for (const name of ['charts', 'log', 'on-these-days', 'non-clients-attendance']) {
    await page.goto(`/gym/stats/${name}`)
    await expect(page, name).toHaveURL('/')
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  }
  expect(asked).toEqual([])
})

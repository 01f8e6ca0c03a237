import { expect, holdBack, signIn, test } from './journey'

for (const [path, answer] of [
  ['/gym/locker-groups/history', '**/api/**/locker-groups/history'],
  ['/gym/events', '**/api/**/trainers*'],
  ['/gym/reservations', '**/api/**/reservables'],
] as const)
  test(`tabs that load late don't keep somebody who is leaving ${path}`, async ({ page }) => {
    await signIn(page)
    const bringScript = await holdBack(page, /assets\/pos-.*\.js/)
    const bringTabs = await holdBack(page, answer)
    await page.goto(path)
    await page.getByRole('heading', { level: 1 }).waitFor()

    const asked = page.waitForRequest(/assets\/pos-.*\.js/)
    await page.locator('a[href="/gym/warehouse/opened-receipts"]').first().click()
    await asked
    bringTabs()
    await expect(page.getByRole('tab').first()).toBeVisible()
    bringScript()
    await expect(page).toHaveURL(/opened-receipts/)
  })

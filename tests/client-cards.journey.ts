import QRCode from 'qrcode'
import { arrears } from '../service/demo/arrears'
import { expect, signIn, test } from './journey'

test.use({ serviceWorkers: 'allow' })

/** Somebody who owes something, and has a note already. */
const PAGE = '/gym/clients/1002'

test('a note and a payment are there after a reload', async ({ page }) => {
  await signIn(page)

  await page.goto(`${PAGE}?navigation=notes`)
  const texts = page.locator('main .notes').getByLabel('Text')
  await expect(texts).toHaveCount(2)
  await texts.first().fill('Half a thought')
  await texts.last().fill('Allergic to nuts')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(texts).toHaveCount(3)
  await expect(texts.first(), 'a reload keeps what is typed').toHaveValue('Half a thought')
  await page.reload()
  await expect(texts.nth(1)).toHaveValue('Allergic to nuts')

  await page.getByRole('tab', { name: 'Arrears' }).click()
  const debt = page.getByRole('row', { name: /Circuit training/ })
  await expect(debt).toContainText('Unpaid')
  await debt.getByRole('checkbox').click()
  // The note and the payment are both sent, although the page is left at once.
  await debt.getByRole('textbox').fill('By card')
  await page.getByRole('navigation').getByRole('link', { name: 'Clients' }).click()
  await expect(page.locator('.clients-table tbody:not(.records-waiting) tr').first()).toBeVisible()
  await page.goto(`${PAGE}?navigation=arrears`)
  await expect(debt).not.toContainText('Unpaid')
  await expect(debt.getByRole('checkbox')).toBeChecked()
  await expect(debt.getByRole('textbox')).toHaveValue('By card')
})

test('a note is sent even if the page closes at once; a refused one is marked until it is sent or reloaded', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto(`${PAGE}?navigation=arrears`)
  const debt = page.getByRole('row', { name: /Circuit training/ })
  const note = debt.getByRole('textbox')
  // The service worker must not lose what a closing page sends. It serves only pages that were opened after its start.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}))
  await page.reload()
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await note.fill('Pays on Monday')
  await page.reload()
  await expect(note).toHaveValue('Pays on Monday')

  const recover = service.fail('arrears/', 422, { errors: { note: ['This note is too long.'] } })
  const tryAgain = debt.getByRole('button', { name: 'An error occurred' })
  const refresh = async () => {
    await page.getByRole('button', { name: 'Action' }).click()
    await page.getByRole('button', { name: 'Refresh' }).click()
  }
  await note.fill('Pays on Tuesday')
  await expect(tryAgain).toBeVisible()
  await refresh()
  await expect(note).toHaveValue('Pays on Monday')
  await expect(tryAgain).toBeHidden()

  await note.fill('Pays on Friday')
  await expect(tryAgain).toBeVisible()
  recover()
  await tryAgain.click()
  await expect(tryAgain).toBeHidden()
  await refresh()
  await expect(note).toHaveValue('Pays on Friday')

  await note.fill('Has paid')
  await page.close()
  await expect.poll(() => arrears(service.gyms[0]!).some((arrear) => arrear.note === 'Has paid')).toBe(true)
})

test('a discount is there after a reload, and a message tells why another one is refused', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto(`${PAGE}?navigation=discounts`)
  await page.getByRole('tab', { name: 'Products' }).click()
  await page.getByLabel('Choose products').click()
  const product = page.locator('.v-autocomplete__content').getByRole('option').first()
  const name = (await product.innerText()).trim()
  await product.click()
  await page.getByLabel('Discount %').nth(1).fill('15')
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  const discount = page.locator('.discount-row').filter({ hasText: name })
  await expect(discount).toBeVisible()
  await page.reload()
  await page.getByRole('tab', { name: 'Products' }).click()
  const percent = discount.getByRole('textbox')
  await expect(percent).toHaveValue('15')
  await percent.fill('20')
  await page.getByRole('tab', { name: 'Memberships' }).click()
  await expect(percent).toBeHidden()
  await page.getByRole('tab', { name: 'Products' }).click()
  await expect(percent, 'not saved, and not lost').toHaveValue('20')

  await percent.fill('150')
  await expect(discount).toContainText('Allowed range: 0 – 100')
  service.fail('api/', 422, { errors: { discount_percent: ['Not more than 50'] } })
  await percent.fill('60')
  await percent.press('Enter')
  await expect(page.locator('.v-snackbar__content')).toContainText('Not more than 50')
  await expect(percent, 'what was refused can be put right').toHaveValue('60')
})

test('a benefit card is linked by the camera, and an outage is no refusal', async ({ page, service }) => {
  const code = QRCode.create('UPB-1002')
  // A camera that sees a phone with the card's code.
  await page.addInitScript(
    ({ size, data }) => {
      const canvas = document.createElement('canvas')
      const picture = canvas.getContext('2d')!
      const edge = (size + 8) * 10
      Object.assign(canvas, { width: edge, height: edge })
      const draw = () => {
        picture.fillStyle = 'white'
        picture.fillRect(0, 0, edge, edge)
        picture.fillStyle = 'black'
        data.forEach((isDark, index) => {
          if (isDark) picture.fillRect(((index % size) + 4) * 10, (Math.floor(index / size) + 4) * 10, 10, 10)
        })
      }
      setInterval(draw, 50)
      navigator.mediaDevices.getUserMedia = async () => canvas.captureStream()
    },
    { size: code.modules.size, data: [...code.modules.data] },
  )
  await signIn(page)
  await page.goto(PAGE)
  const message = page.locator('.v-snackbar__content')
  const answer = page.locator('.v-menu .v-btn')

  await page.getByRole('button', { name: 'Set connection' }).click()
  await answer.click()
  await expect(message).toContainText('The action was successful')
  expect(service.gyms[0]!.clients.find(({ id }) => id === 1002)!.up_balansea_card).toBe('UPB-1002')

  await expect(answer).toBeHidden()
  service.fail('up-balansea-card/check', 503)
  await page.getByRole('button', { name: 'Test the connection' }).click()
  await answer.click()
  await expect(message).toContainText('problem connecting to our servers')
})

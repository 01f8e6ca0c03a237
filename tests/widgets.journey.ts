import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, type Page } from '@playwright/test'
import { build, preview, type PreviewServer } from 'vite'

// What needs a real browser: drawing, documents, pictures, writing and printing.
test.describe.configure({ mode: 'default' })

let outDir: string
let server: PreviewServer

test.beforeAll(async () => {
  outDir = await mkdtemp(join(tmpdir(), 'widgets-'))
  const configFile = 'tests/widgets/vite.config.ts'
  await build({ configFile, logLevel: 'error', build: { outDir } })
  server = await preview({ configFile, logLevel: 'error', build: { outDir }, preview: { port: 0 } })
})
test.afterAll(async () => {
  await server.close()
  await rm(outDir, { recursive: true })
})

const open = (page: Page) => page.goto(server.resolvedUrls!.local[0]!)

const pdf = (pages: number) => {
  const kids = Array.from({ length: pages }, (_, index) => `${index + 3} 0 R`)
  const page = (_: string, index: number) =>
    `${index + 3} 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${(index + 1) * 100} 100]>>endobj`
  return [
    '%PDF-1.4',
    '1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj',
    `2 0 obj<</Type/Pages/Kids[${kids.join(' ')}]/Count ${pages}>>endobj`,
    ...kids.map(page),
    'trailer<</Root 1 0 R>>',
  ].join('\n')
}

test('checks a field again when another one changes what it may hold', async ({ page }) => {
  await open(page)
  const form = page.locator('form', { has: page.getByLabel('Places') })
  const save = form.getByRole('button', { name: 'Save' })
  const saved = page.locator('.saved-fields')
  async function type(label: string, text: string) {
    await form.getByLabel(label, { exact: true }).click()
    await page.keyboard.press('ControlOrMeta+A')
    await page.keyboard.press('Delete')
    await page.keyboard.type(text)
  }

  await type('Days', '')
  await expect(save).toBeDisabled()
  await form.getByLabel('Expires').click()
  await expect(save, 'nothing asks for the days any more').toBeEnabled()

  await type('Minimum', '8')
  await expect(form).toContainText('Allowed range: … – 5')
  await expect(save).toBeDisabled()
  await type('Places', '20')
  await type('First day', '20.5.2030')
  await expect(form, 'the refused number counts now').not.toContainText('Allowed range')
  await page.keyboard.press('Tab')
  await expect(form, 'the last day is before the first one').toContainText('Allowed range: 20.05.2030 – …')
  await expect(save).toBeDisabled()
  await type('Last day', '21.5.2030')
  await save.click()
  await expect(saved).toContainText('"minimum":8,"from":"2030-05-20","to":"2030-05-21"')
})

test('keeps what is being typed while another text is removed', async ({ page }) => {
  await open(page)
  await page.getByLabel('Emails').click()
  await page.keyboard.type('jana@gy')
  await page.locator('.v-chip', { hasText: 'a@b.sk' }).getByRole('button').click()
  await expect(page.locator('.v-chip', { hasText: 'a@b.sk' })).toHaveCount(0)
  await page.keyboard.type('m.sk')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.locator('.saved-fields')).toContainText('"emails":["c@d.sk","jana@gym.sk"]')
  await expect(page.getByLabel('Emails'), 'it has become a chip').toHaveValue('')
})

test('takes the first press on a time after the list was scrolled', async ({ page }) => {
  await open(page)
  await page.getByRole('button', { name: 'Choose times' }).click()
  const list = page.locator('.v-menu .v-list')
  await expect(list.getByText('08:00')).toBeInViewport()
  await list.hover()
  await page.mouse.wheel(0, 2000)
  await expect(list.getByText('23:30')).toBeInViewport({ ratio: 1 })
  const { x, y } = (await list.getByText('23:30').boundingBox())!
  await page.mouse.click(x + 5, y + 5, { delay: 100 })
  await expect(page.getByLabel('Time', { exact: true })).toHaveValue('23:30')
})

test('removes only the time that is pressed', async ({ page }) => {
  await open(page)
  const times = page.locator('.setting-times .v-chip')
  await page.getByRole('button', { name: 'Delete: 08:00' }).click()
  await expect(times).toHaveText(['12:00 - 14:00', '16:00 - 18:00'])
  await expect(times.first()).toBeVisible()
})

test('pages through the design of the member card', async ({ page }) => {
  await page.route('**/settings/defaults/gym/default_card_design', (route) =>
    route.fulfill({ json: { attachment: { id: 1, uuid: 'design', public_path: '' } } }),
  )
  await page.route('**/api/v2/attachments/gym/design', (route) =>
    route.fulfill({ body: pdf(3), contentType: 'application/pdf' }),
  )
  await open(page)
  const previous = page.getByRole('button', { name: 'Prev. page' })
  const next = page.getByRole('button', { name: 'Next page' })
  await expect(next).toBeEnabled()
  await expect(previous).toBeDisabled()
  await next.click()
  await next.click()
  await expect(next).toBeDisabled()
  await expect(previous).toBeEnabled()
  const sheet = page.locator('.pdf-page canvas')
  await expect.poll(() => sheet.evaluate((one: HTMLCanvasElement) => Math.round(one.width / one.height))).toBe(3)
})

test('sends a large picture as a small JPEG, and none that can not be read', async ({ page }) => {
  const sent: string[] = []
  await page.route('**/api/v2/manager/attachments', (route) => {
    sent.push(route.request().postDataBuffer()!.toString('latin1'))
    return route.fulfill({ json: {} })
  })
  await open(page)
  const picture = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 3200, height: 800 })
    canvas.getContext('2d')!.fillRect(0, 0, 3200, 800)
    return canvas.toDataURL().split(',')[1]!
  })
  const choose = (name: string, buffer: Buffer) =>
    page.locator('#attachments-upload').setInputFiles({ name, mimeType: 'image/png', buffer })

  await choose('broken.png', Buffer.from('no picture'))
  await expect(page.getByText('Unsupported file type')).toBeVisible()
  expect(sent).toEqual([])

  await choose('wall.png', Buffer.from(picture, 'base64'))
  await expect(page.getByText('The action was successful')).toBeVisible()
  expect(sent[0]).toContain('filename="wall.jpg"')
  const frame = sent[0]!.indexOf('\xff\xc0') // names the height and the width
  const sizeAt = (offset: number) => sent[0]!.charCodeAt(frame + offset) * 256 + sent[0]!.charCodeAt(frame + offset + 1)
  expect([sizeAt(7), sizeAt(5)]).toEqual([1600, 400])
})

test('writes a text with lists and empty lines', async ({ page }) => {
  await open(page)
  const editor = page.getByRole('textbox', { name: 'Note' })
  const shown = page.locator('.written')
  await editor.fill('')
  await editor.pressSequentially(' \n ')
  await expect(shown, 'blanks are no text').toBeEmpty()
  await editor.fill('')
  await editor.pressSequentially('Two  words\n\n- milk\nbread')
  await expect(shown).toHaveJSProperty('innerHTML', '<p>Two  words</p><p><br></p><ul><li>milk</li><li>bread</li></ul>')
})

test('shows and edits foreign HTML without what could run, ask the service or restyle the page', async ({ page }) => {
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  await open(page)
  await expect(page.getByRole('textbox', { name: 'Foreign' })).toContainText('door')
  await page.locator('.foreign').getByText('shop').click()
  await expect(page.locator('.foreign').getByRole('link', { name: 'gym' })).toHaveAttribute('target', '_blank')
  await expect(page.locator('.foreign style')).toHaveCount(0)
  await expect(page).toHaveTitle('Shared widgets')
  expect(asked).not.toContain('/unlock')
})

test('answers a question by keyboard alone', async ({ page }) => {
  await open(page)
  const ask = page.getByRole('button', { name: 'Ask' })
  await ask.press('Enter')
  await expect(page.getByRole('button', { name: 'Repeat' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Confirmed')).toBeVisible()
  await expect(ask).toBeFocused()
})

test('prints names as they are written', async ({ page }) => {
  await page.addInitScript(() => {
    window.print = () => {} // runs in the printed frame, too
  })
  await open(page)
  await page.getByRole('button', { name: 'Print' }).click()
  const paper = page.frameLocator('iframe')
  await expect(paper.getByRole('heading')).toHaveText('Spinning & more')
  await expect(paper.getByRole('row')).toHaveText(['NameVisits', 'Jana <b>Nová</b>4'])
})

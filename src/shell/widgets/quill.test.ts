import { expect, it } from 'vitest'
import { fullToolbar } from '@/core/options'
import { createEditor, htmlOf, showHtml } from './quill'

it.each([
  ['https://gym.example/team.png', true],
  ['data:image/png;base64,iVBORw0KGgo=', true],
  ['file:///C:/Temp/msohtmlclip1/01/clip_image001.png', false],
  ['/api/v2/manager/lock-points/3/unlock', false],
])('keeps the pasted picture %s: %s', (address, isKept) => {
  const editor = createEditor(document.createElement('div'), '', fullToolbar)
  showHtml(editor, `<p>Our team <img src="${address}"></p>`)
  expect(htmlOf(editor).includes('<img')).toBe(isKept)
})

import { expect, it } from 'vitest'
import { returnFocus } from './dialogFocus'

it('keeps the focus in the upper one of two dialogs without fields, wherever the kit leads it', () => {
  returnFocus()
  const [lower, upper] = [2400, 2410].map((height) => {
    const dialog = document.createElement('div')
    dialog.className = 'v-dialog v-overlay--active'
    dialog.setAttribute('aria-modal', 'true')
    dialog.style.zIndex = String(height)
    dialog.innerHTML = '<div class="v-overlay__content" tabindex="-1"></div>'
    document.body.append(dialog)
    return dialog.firstElementChild as HTMLElement
  })
  for (const content of [lower, upper, lower]) content!.focus()
  expect(document.activeElement).toBe(upper)
})

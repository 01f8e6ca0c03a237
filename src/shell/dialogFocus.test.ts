import { expect, it } from 'vitest'
import { ignoreSecondClicks, returnFocus } from './dialogFocus'

it('keeps the focus in the upper one of two dialogs without fields, wherever the kit leads it', async () => {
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
  await Promise.resolve()
  expect(document.activeElement).toBe(upper)
})

it.each([
  ['tap of an iPad', 'touch'],
  ['click', 'mouse'], // last, or the other tests would begin after a tap
])('ignores the second %s when the first has closed a dialog, but counts all on the same button', (_, pointerType) => {
  ignoreSecondClicks()
  document.body.innerHTML = '<div class="v-overlay v-overlay--active v-dialog"><button></button></div><button></button>'
  const dialog = document.querySelector('.v-dialog')!
  const [cancel, behind] = document.querySelectorAll('button')
  let clientX = 0
  const press = (button: Element, count: number) => {
    const detail = pointerType === 'touch' ? 1 : count
    if (count === 1) clientX += 100
    button.dispatchEvent(new PointerEvent('pointerdown', { pointerType, clientX, bubbles: true }))
    for (const type of ['mousedown', 'click']) button.dispatchEvent(new MouseEvent(type, { detail, bubbles: true }))
  }
  let pressed = 0
  behind!.addEventListener('click', () => pressed++)
  cancel!.addEventListener('click', () => dialog.classList.remove('v-overlay--active'))
  press(cancel!, 1)
  press(behind!, 2)
  expect(pressed).toBe(0)
  for (const detail of [1, 2, 3]) press(behind!, detail)
  expect(pressed).toBe(3)
})

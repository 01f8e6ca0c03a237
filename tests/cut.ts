import { expect, type Page } from '@playwright/test'
import { WAITING } from './screens'

/**
 * What people can't read or press on a screen: texts without their end, unless a tip has it; counts and amounts that
 * are cut, broken into two lines, or run into by a cut name; and controls that can't be scrolled to or lie under others.
 */
export async function cutIn(page: Page) {
  await expect(page.locator(WAITING)).toHaveCount(0)
  return page.locator('main').evaluate((main) => {
    const NUMBER = /\d+\/\d+|\(\d+\)|-?\d[\d\s]*[.,]\d\d\s€/g
    const CONTROL = 'button, a, input, [role=button], [role=combobox]'
    const faults = new Set<string>()

    /** Whether a box reaches over the edge of something that hides what is outside. What scrolls can be scrolled to. */
    function isCut({ left, right, top, bottom }: DOMRect, within: Element) {
      let [isFixedX, isFixedY] = [true, true]
      for (let outer: Element | null = within; outer && outer !== main; outer = outer.parentElement) {
        const { overflowX, overflowY } = getComputedStyle(outer)
        const edge = outer.getBoundingClientRect()
        if (/auto|scroll/.test(overflowX)) isFixedX = false
        if (/auto|scroll/.test(overflowY)) isFixedY = false
        if (isFixedX && overflowX !== 'visible' && (left < edge.left - 1 || right > edge.right + 1)) return true
        if (isFixedY && overflowY !== 'visible' && (top < edge.top - 1 || bottom > edge.bottom + 1)) return true
      }
      return false
    }
    const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true, opacityProperty: true })

    const texts = document.createTreeWalker(main, NodeFilter.SHOW_TEXT)
    const range = document.createRange()
    const [cutNames, numbers]: [DOMRect[], [string, DOMRect][]] = [[], []]
    while (texts.nextNode()) {
      const { data, parentElement } = texts.currentNode as Text
      if (!data.trim() || !isShown(parentElement!)) continue
      range.selectNodeContents(texts.currentNode)
      if ([...range.getClientRects()].some((box) => isCut(box, parentElement!))) {
        cutNames.push(parentElement!.getBoundingClientRect())
        if (!parentElement!.closest('[title], [data-tip]')) faults.add(`cut: ${data.trim()}`)
      }
      for (const { 0: number, index } of data.matchAll(NUMBER)) {
        range.setStart(texts.currentNode, index)
        range.setEnd(texts.currentNode, index + number.length)
        const lines = [...range.getClientRects()]
        numbers.push([number, lines[0]!])
        if (lines.some((box) => isCut(box, parentElement!))) faults.add(`cut number: ${number}`)
        if (new Set(lines.map(({ top }) => top)).size > 1) faults.add(`number on two lines: ${number}`)
      }
    }
    for (const [number, { left, top, bottom }] of numbers)
      if (cutNames.some((name) => Math.abs(left - name.right) < 4 && name.top < bottom && top < name.bottom))
        faults.add(`a cut name runs into ${number}`)

    for (const control of main.querySelectorAll<HTMLElement>(CONTROL)) {
      if (!isShown(control) || control.matches(':disabled, [aria-disabled=true]')) continue
      const name = control.ariaLabel ?? (control.textContent!.trim() || control.className)
      const whole = control.closest('.v-input') ?? control
      whole.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
      const { left, top, width, height } = whole.getBoundingClientRect()
      // The edge of a button is often only room for fingers.
      const middle = new DOMRect(left + width / 4, top + height / 4, width / 2, height / 2)
      if (isCut(middle, whole.parentElement!)) faults.add(`control out of reach: ${name}`)
      const hits = [0.3, 0.5, 0.7].map((share) => document.elementFromPoint(left + width * share, top + height / 2))
      if (hits.some((hit) => !whole.contains(hit) && !hit?.contains(whole))) faults.add(`covered control: ${name}`)
    }
    scrollTo(0, 0)
    return [...faults]
  })
}

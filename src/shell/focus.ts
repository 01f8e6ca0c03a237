import type { Directive } from 'vue'

/** Without a real keyboard, focusing a field opens the screen's keyboard, which covers half of the page. */
export const hasKeyboard = matchMedia('(pointer: fine)').matches

const FIELD = 'input:not([type=hidden], [type=radio], [type=checkbox], [type=file]), textarea, [contenteditable=true]'

/** Gives an element the focus, and tells whether it takes it: a hidden one doesn't. */
export const tryFocus = (element: HTMLElement, options?: FocusOptions) => {
  element.focus(options)
  return document.activeElement === element
}

/** Gives the focus to a field or button, or else to the first field within, unless `v-focus` marks another there. */
export function focusFirst(element: HTMLElement) {
  const marked = element.querySelector<HTMLElement>('[data-focus]') ?? element
  const { scrollX, scrollY } = window
  const hasFocus = marked.matches(`button, ${FIELD}`)
    ? tryFocus(marked)
    : [...marked.querySelectorAll<HTMLElement>(FIELD)].some((field) => tryFocus(field))
  // A menu takes its place only after this. The browser may scroll within it, but not to where it stands until then.
  if (element.closest('.v-menu')) scrollTo(scrollX, scrollY)
  return hasFocus
}

/**
 * Gives a new field the focus: `<v-text-field v-focus />`. It does so at once: later, it would take the focus from
 * somebody who already types elsewhere. A dialog begins with its first field by itself, unless `v-focus` marks another
 * one, or a button.
 */
export const vFocus: Directive<HTMLElement, boolean> = {
  mounted(element, { value = true }) {
    if (!value) return
    element.dataset.focus = ''
    const isDecided = () => element.contains(document.activeElement) || element.querySelector('[data-focus]')
    if (isDecided() || focusFirst(element)) return

    // The field is still hidden, disabled or not yet drawn.
    const former = document.activeElement
    const content = element.closest('.v-overlay__content') ?? element
    const isElsewhere = () =>
      ![former, content].includes(document.activeElement) && content.contains(document.activeElement)
    const changes = new MutationObserver(() => {
      if (!element.isConnected || isElsewhere() || isDecided() || focusFirst(element)) changes.disconnect()
    })
    changes.observe(content, { childList: true, subtree: true, attributeFilter: ['style', 'disabled', 'inert'] })
  },
}

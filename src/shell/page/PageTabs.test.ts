/*
 * Walks through the tabs by keyboard, with other buttons before and beside them, and checks that
 * keys move only the focus while a click opens the tab.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h } from 'vue'
import PageTabs from './PageTabs.vue'

/**
 * Attached to the document, because an element outside of it can't take the focus.
 */
const show = () =>
  mount(PageTabs, {
    props: { modelValue: 'visits', tabs: ['notes', 'visits', 'sales'].map((key) => ({ key, title: key })) },
    slots: { before: () => h('button', 'add'), beside: ({ tab }: { tab: string }) => h('button', `edit ${tab}`) },
    attachTo: document.body,
  })

it.each([
  ['ArrowRight', 'sales'],
  ['ArrowRight ArrowRight', 'notes'],
  ['ArrowLeft ArrowLeft', 'sales'],
  ['End', 'sales'],
  ['End Home', 'notes'],
])(
  'moves the focus from the open tab by %s to %s, past other buttons, and opens that tab only by a press',
  async (keys, name) => {
    const tabs = show()
    const open = tabs.get<HTMLElement>('[role=tab][tabindex="0"]')
    expect(open.text()).toBe('visits')
    open.element.focus()
    // Each key goes to whatever has the focus by then, so the moves add up: from `visits`, two
    // steps right pass `sales` and wrap around to `notes`.
    for (const key of keys.split(' '))
      document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    const focused = document.activeElement as HTMLElement
    expect(focused.textContent!.trim()).toBe(name)
    expect(tabs.emitted('update:modelValue')).toBeUndefined()
    focused.click()
    expect(tabs.emitted('update:modelValue')).toEqual([[name]])
  },
)

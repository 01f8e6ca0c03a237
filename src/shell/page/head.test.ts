/*
 * Puts two cards with forms into two tabs and refreshes the page with each tab open in turn; the
 * names in `reset` tell whose form was replaced.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { provideHead, useRefresh } from './head'
import PageTab from './PageTab.vue'

it('loads only the open tab again: what is typed in the others stays', async () => {
  const tab = ref('prices')
  const reset: string[] = []
  const card = (name: string) =>
    defineComponent(() => {
      const form = { changed: false, saving: false, reset: () => void reset.push(name) }
      // The answer `true` stands for new data; without it `refresh` would load but not reset the
      // form.
      useRefresh(async () => true, form)
      return () => null
    })
  const cards = { prices: card('prices'), hours: card('hours') }
  let head!: ReturnType<typeof provideHead>
  const page = defineComponent(() => {
    head = provideHead()
    return () =>
      Object.entries(cards).map(([name, content]) =>
        h(PageTab, { key: name, isOpen: tab.value === name }, () => h(content)),
      )
  })
  mount(page)
  head.refresh()
  await flushPromises()
  tab.value = 'hours'
  // The watcher has to run first: it takes `prices` out of the set and adds `hours`.
  await flushPromises()
  head.refresh()
  await flushPromises()
  expect(reset).toEqual(['prices', 'hours'])
})

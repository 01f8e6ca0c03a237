/*
 * Drives the search field with a fake clock and a fake service. The first test follows which texts
 * are sent and what is shown for them, and the second follows when the menu with the results
 * closes. Typing has to be followed by moving the clock, since a request goes out only after a
 * pause.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '@/../tests/fakeService'
import GlobalSearch from './GlobalSearch.vue'

/**
 * The fake service finds its answer by this string, and the test compares it with the recorded
 * `call`.
 */
const find = (text: string) => `GET api/v2/manager/search?&search=${text}`

it('asks only when typing pauses, and never shows the results of another text', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const sent = fakeService({
    [find('anna')]: { data: { result: [{ type: 'client', id: 1, name: 'Anna Nováková' }] } },
    [find('boris')]: { status: 500 },
  })
  const search = mount(GlobalSearch, {
    props: { inDialog: true },
    global: { plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })] },
  })
  const type = async (text: string, pause = 500) => {
    await search.get('input').setValue(text)
    await vi.advanceTimersByTimeAsync(pause)
    await flushPromises()
  }

  await type('x', 400)
  await type('')
  await type('an', 400)
  await type('anna')
  // Pauses of 400 ms are too short for "x" and "an", and the emptied field asks nothing even after
  // 500 ms, so "anna" is the only request.
  expect(sent.map(({ call }) => call)).toEqual([find('anna')])
  expect(search.text()).toContain('Anna Nováková')

  await type('boris')
  // The failed search must also take away the results of the text before it.
  expect(search.text()).not.toContain('Anna')
  expect(search.text()).toContain('An error occurred')
  // No time passes here: emptying the field brings back the hint at once.
  await type('', 0)
  expect(search.text()).toContain('Search among clients')
})

it('stays open under a dialog that was opened from it, even if a card is read right after the press, until Escape', async () => {
  vi.useFakeTimers()
  fakeService({ [find('anna')]: { data: { result: [{ type: 'client', id: 1, name: 'Anna Nováková' }] } } })
  // This stands for a dialog above the menu. It lies outside the menu, so a press in it could be
  // taken for a press beside the results.
  const over = document.body.appendChild(document.createElement('div'))
  over.className = 'v-overlay'
  const search = mount(GlobalSearch, {
    attachTo: document.body,
    global: { plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })] },
  })
  const results = () => document.querySelector<HTMLElement>('.v-menu.v-overlay--active')
  const happen = (target: Element, ...events: Event[]) => {
    for (const event of events) target.dispatchEvent(event)
    return vi.advanceTimersByTimeAsync(100)
  }
  const press = () => ['mousedown', 'click'].map((type) => new MouseEvent(type, { bubbles: true }))
  const key = (name: string) => new KeyboardEvent('keydown', { key: name, bubbles: true })

  await search.get('input').setValue('anna')
  await vi.advanceTimersByTimeAsync(600)
  expect(results()?.textContent).toContain('Anna Nováková')
  // Shift stands for the keys that arrive when a card is read.
  await happen(over, ...press(), key('Shift'))
  expect(results()).not.toBeNull()
  await happen(over, key('Escape'))
  expect(results()).toBeNull()

  // The text is still in the field, so a click there is enough to show the results again.
  await search.get('input').trigger('click')
  expect(results()).not.toBeNull()
  // The same press on the bare page, outside any overlay, does close them.
  await happen(document.body, ...press())
  expect(results()).toBeNull()
  over.remove()
})

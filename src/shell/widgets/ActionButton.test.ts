import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ActionButton from './ActionButton.vue'

it.each([
  ['once, or the second click would undo the first', {}, 1],
  ['twice where each press is one step more', { repeats: true }, 2],
])('counts a double click %s', async (_, props, presses) => {
  const onPress = vi.fn()
  const button = mount(ActionButton, {
    props: { icon: 'mdi-plus', text: 'More', onPress, ...props },
    global: { stubs: { RouterLink: true } },
    attachTo: document.body,
  }).get('button')
  for (const detail of [1, 2]) {
    await button.trigger('click', { detail })
    await vi.waitFor(() => expect(button.attributes('aria-busy')).toBeUndefined())
  }
  expect(onPress).toHaveBeenCalledTimes(presses)
})

import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { useAction } from './action'

it('counts a double click once, also when the request was done in between', async () => {
  const act = vi.fn(async () => {})
  const action = useAction(act)
  const button = mount(() => h('button', { onClick: () => action.run() }), { attachTo: document.body })
  const click = async (detail: number) => {
    button.element.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }))
    await flushPromises()
    return act.mock.calls.length
  }
  expect([await click(1), await click(2), await click(1), await click(0)]).toEqual([1, 1, 2, 3])
})

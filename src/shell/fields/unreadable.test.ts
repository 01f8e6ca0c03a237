import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, type Component } from 'vue'
import FoldedFields from '../widgets/FoldedFields.vue'
import NumberField from './NumberField.vue'

it('neither sends a form nor folds a panel with a number that cannot be read', async () => {
  const send = vi.fn((event: Event) => event.preventDefault())
  const panel = { groups: [{ key: 'prices', title: 'Prices' }], refused: false }
  const page = mount(
    () =>
      h('form', { onSubmit: send }, [
        h(FoldedFields as Component, panel, { prices: () => h(NumberField, { min: 0 }) }),
      ]),
    { attachTo: document.body },
  )
  const fold = async () => {
    await page.get('.v-expansion-panel-title').trigger('click')
    return page.find('.v-expansion-panel-title--active').exists()
  }
  await fold()
  const field = page.get<HTMLInputElement>('input')
  for (const text of ['1e3', '-5']) {
    await field.setValue(text)
    expect(await fold(), text).toBe(true)
    await page.get('form').trigger('submit')
    await flushPromises()
    expect(document.activeElement).toBe(field.element)
  }
  expect(send).not.toHaveBeenCalled()

  await field.setValue('1,250')
  expect(await fold()).toBe(false)
  await page.get('form').trigger('submit')
  expect(send).toHaveBeenCalledOnce()
})

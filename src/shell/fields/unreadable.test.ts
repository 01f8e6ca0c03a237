import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, type Component } from 'vue'
import FoldedFields from '../widgets/FoldedFields.vue'
import ColorField from './ColorField.vue'
import NumberField from './NumberField.vue'

it.each<[string, Component, string[], string]>([
  ['number', NumberField, ['1e3', '-5'], '1,250'],
  ['colour', ColorField, ['#12'], '#123'],
])('neither sends a form nor folds a panel with a %s that cannot be read', async (_, kind, faulty, right) => {
  const send = vi.fn((event: Event) => event.preventDefault())
  const panel = { groups: [{ key: 'prices', title: 'Prices' }], refused: false }
  const page = mount(
    () => h('form', { onSubmit: send }, [h(FoldedFields as Component, panel, { prices: () => h(kind, { min: 0 }) })]),
    { attachTo: document.body },
  )
  const fold = async () => {
    await page.get('.v-expansion-panel-title').trigger('click')
    return page.find('.v-expansion-panel-title--active').exists()
  }
  await fold()
  const field = page.get<HTMLInputElement>('input')
  for (const text of faulty) {
    await field.setValue(text)
    expect(await fold(), text).toBe(true)
    await page.get('form').trigger('submit')
    await flushPromises()
    expect(document.activeElement).toBe(field.element)
  }
  expect(send).not.toHaveBeenCalled()

  await field.setValue(right)
  expect(await fold()).toBe(false)
  await page.get('form').trigger('submit')
  expect(send).toHaveBeenCalledOnce()
})

import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import DateField from './DateField.vue'
import NumberField from './NumberField.vue'
import TextsField from './TextsField.vue'
import TimeField from './TimeField.vue'

const percent = { min: 0, max: 100 }
const past = { max: '2026-03-31' }

it.each<[string, Component, object, string, unknown, string]>([
  ['a number', NumberField, percent, '7,5', 7.5, ''],
  ['a number above the range', NumberField, percent, '105', null, 'Allowed range: 0 – 100'],
  ['a number below the range', NumberField, percent, '-5', null, 'Allowed range: 0 – 100'],
  [
    'a fraction where only whole numbers are allowed',
    NumberField,
    { ...percent, whole: true },
    '7,5',
    null,
    'Only whole numbers',
  ],
  ['a text that is no number', NumberField, percent, 'ten', null, 'must be a number'],
  ['a day', DateField, past, '31.3.2026', '2026-03-31', ''],
  ['a day after the range', DateField, past, '1.4.2026', null, 'Allowed range: … – 31.03.2026'],
  ['a day that does not exist', DateField, past, '31.2.2026', null, 'DD.MM.YYYY'],
])(
  'gives only allowed values to the form, and says what is wrong with others: %s',
  async (_, field, props, text, value, message) => {
    const take = vi.fn()
    const wrapper = mount(field, { props: { ...props, 'onUpdate:modelValue': take }, attachTo: document.body })
    const input = wrapper.get('input')
    await input.trigger('focus')
    await input.setValue(text)
    await input.trigger('blur')
    await flushPromises()
    expect(take.mock.lastCall).toEqual([value])
    expect(wrapper.get('.v-messages').text()).toContain(message)
  },
)

it('shows the day again that a screen keeps while its field is emptied', async () => {
  const props = { modelValue: '2026-03-31', 'onUpdate:modelValue'() {} }
  const input = mount(DateField, { props }).get('input')
  await input.setValue('')
  await input.trigger('blur')
  expect(input.element.value).toBe('31.03.2026')
})

it.each([null, ''])('shows a time that is not set yet as none, not as midnight: %j', (modelValue) => {
  expect(mount(TimeField, { props: { modelValue } }).get('input').element.value).toBe('')
})

it('counts a text that is still being typed, and only once', async () => {
  const take = vi.fn()
  const wrapper = mount(TextsField, { props: { modelValue: ['a@b.sk'], 'onUpdate:modelValue': take } })
  const input = wrapper.get('input[type=text]')
  await input.trigger('focus')
  for (const text of ['c@d', 'c@d.sk']) await input.setValue(text)
  expect(take).toHaveBeenLastCalledWith(['a@b.sk', 'c@d.sk'])
  await input.trigger('keydown', { key: 'Enter' })
  await input.setValue('e')
  expect(take).toHaveBeenLastCalledWith(['a@b.sk', 'c@d.sk', 'e'])
  await input.setValue('')
  expect(take).toHaveBeenLastCalledWith(['a@b.sk', 'c@d.sk'])
})

it('shows a message only as long as another field sets a range without this day', async () => {
  const wrapper = mount(DateField, { props: { modelValue: '2026-03-31', min: '2026-03-01' } })
  for (const [min, message] of [
    ['2026-04-02', 'Allowed range: 02.04.2026 – …'],
    ['2026-03-02', ''],
  ] as const) {
    await wrapper.setProps({ min })
    await flushPromises()
    expect(wrapper.get('.v-messages').text()).toBe(message)
  }
})

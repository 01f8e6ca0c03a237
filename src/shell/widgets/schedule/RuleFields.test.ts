import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h } from 'vue'
import RuleFields from './RuleFields.vue'
import { useRule } from './useRule'

it.each([
  ['a last day before the first one', ['05.01.2027'], '2027-01-02', '2027-01-05'],
  ['a last day after it', ['05.01.2027'], '2027-01-07', '2027-01-07'],
  ['no last day', ['05.01.2027'], null, null],
  ['no first day', [''], '2027-01-02', '2027-01-02'],
  [
    'a last day that was passed while the first one was typed',
    ['20.01.2027', '20.12.2026'],
    '2027-01-02',
    '2027-01-02',
  ],
])('ends on a day that can be saved: %s', async (_, typed, to, expected) => {
  let rule!: ReturnType<typeof useRule>
  const page = mount({
    setup() {
      rule = useRule({ id: () => 1, store: () => Promise.reject(new Error()) })
      rule.values.date_to = to
      return () => h(RuleFields, { rule, valid: null })
    },
  })
  const from = page.get('input')
  for (const text of typed) {
    from.element.value = text
    await from.trigger('input')
  }
  await from.trigger('change')
  expect(rule.values.date_to).toBe(expected)
})

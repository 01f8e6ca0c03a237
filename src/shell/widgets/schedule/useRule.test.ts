import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { useRule } from './useRule'

it.each([
  ['a last day before the first one', '2027-01-05', '2027-01-02', '2027-01-05'],
  ['a last day after it', '2027-01-05', '2027-01-07', '2027-01-07'],
  ['no last day', '2027-01-05', null, null],
  ['no first day', null, '2027-01-02', '2027-01-02'],
])('ends on a day that can be saved: %s', async (_, from, to, expected) => {
  let rule!: ReturnType<typeof useRule>
  mount({
    setup() {
      rule = useRule({ id: () => 1, store: () => Promise.reject(new Error()) })
      return () => null
    },
  })
  rule.values.date_to = to
  await nextTick()
  rule.values.date_from = from
  await nextTick()
  expect(rule.values.date_to).toBe(expected)
})

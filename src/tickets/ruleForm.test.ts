import { expect, it } from 'vitest'
import { bodyOf, newRule, type RuleForm } from './ruleForm'

it.each<[string, Partial<RuleForm>, object]>([
  ['a new one', {}, { type: '', global: 0, global_ticket_type: 'period', time_start: '', cost: '' }],
  ['one that blocks, whatever price was typed', { cost_type: 'block', cost: 5 }, { type: 'manual', cost: 0 }],
  ['one that blocks no more', { type: 'manual', cost: 0 }, { type: '', cost: 0 }],
  ['a type of its own', { type: 'happy_hour', global: true }, { type: 'happy_hour', global: 1 }],
  ['a range that starts at once', { time_start: 0, time_end: 90 }, { time_start: 0, time_end: 90 }],
])('sends %s', (_, form, body) => {
  expect(bodyOf({ ...newRule, ...form })).toMatchObject(body)
})

/*
 * Holds the field rules against a table: the name of a rule list, values that must pass it and
 * values that must not.
 */
import { expect, it } from 'vitest'
import * as rules from './rules'

type RuleList = Exclude<keyof typeof rules, 'Rule'>

it.each<[list: RuleList, passes: unknown[], fails: unknown[]]>([
  ['lengthRule', ['0', 'x'], ['', null, undefined, 0]],
  ['isNumberRule', ['', undefined, '12.5', ' 3 '], ['12,5', 'x']],
  ['isPositiveNumberRule', ['1', 0.5], ['', '0', '-1', 'x']],
  ['colorHexRules', ['#fFf', '#a1b2c3'], ['', '#abcd', 'a1b2c3']],
  ['colorNonMandatory', ['', '#abc'], ['#abcd']],
  ['birthdayFormat', ['', null, '01.02.1990'], ['31.04.1990', '01.13.1990', '01.02.2999', '20.04.0209', '1990-02-01']],
  [
    'emailRules',
    ['a.b@c.sk', 'žofia@gym.cz', '"a b"@c.sk', 'a@[1.2.3.4]'],
    ['', 'a@b.c', '.a@b.sk', 'a@b@c.sk', 'a..b@c.sk'],
  ],
  ['emailNonMandatory', ['', 'a@b.sk'], ['a@b']],
])('%s', (list, passes, fails) => {
  // Compares with true itself, because a failed rule gives its message, and a text would count as
  // passed.
  const check = (value: unknown) => rules[list].every((rule) => rule(value) === true)
  // What the filter leaves are the wrongly judged values, so a failure names them.
  expect(passes.filter((value) => !check(value))).toEqual([])
  expect(fails.filter(check)).toEqual([])
})

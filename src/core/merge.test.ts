/*
 * Runs two tables of cases through merge and mergeNote. Each case has a common base, my version,
 * their version and the result expected from both. The records defined first are spread into
 * changed copies, so that a case shows little more than what differs.
 */
import { expect, it } from 'vitest'
import { merge, mergeNote } from './merge'

/**
 * These rules have neither an `id` nor a key that ends in `_id`, so merge finds them by an equal
 * row in the base, and failing that by their place.
 */
const full = { refund_percentage: 100, deadline_minutes: 1440 }
const half = { refund_percentage: 50, deadline_minutes: 120 }
const none = { ...full, refund_percentage: 0 }
const eva = { id: 1, name: 'Eva', days: [1, 2] }
const jana = { id: 2, name: 'Jana', days: [] }
/**
 * Without an `id`, the name is made of the ids it connects: `product_id 4,ingredient_product_id
 * 8`. Flour has 9 there, so it counts as another entry and the amounts are not mixed.
 */
const milk = { product_id: 4, ingredient_product_id: 8, amount: 1 }
const flour = { ...milk, ingredient_product_id: 9 }

it.each<[what: string, base: unknown, mine: unknown, theirs: unknown, both: unknown]>([
  [
    'a right that was taken away stays away',
    ['sell', 'mail', 'edit'],
    ['sell', 'edit', 'stock'],
    ['mail', 'edit'],
    ['edit', 'stock'],
  ],
  ['what both add is there once', ['1'], ['1', '7'], ['7', '1', '8'], ['1', '7', '8']],
  [
    'a rule in the same place',
    [full, half],
    [full, { ...half, deadline_minutes: 60 }],
    [none, half],
    [none, { ...half, deadline_minutes: 60 }],
  ],
  ['two sides of one rule', [full], [{ ...full, deadline_minutes: 60 }], [none], [{ ...none, deadline_minutes: 60 }]],
  [
    'a rule that I removed, and one that they changed',
    [full, half],
    [half],
    [full, { ...half, refund_percentage: 40 }],
    [{ ...half, refund_percentage: 40 }],
  ],
  [
    'a rule that got its id as it was saved, and changed meanwhile',
    [full, half],
    [full, { ...half, refund_percentage: 40 }],
    [
      { ...full, id: 7 },
      { ...half, id: 8 },
    ],
    [
      { ...full, id: 7 },
      { ...half, id: 8, refund_percentage: 40 },
    ],
  ],
  ['a new rule from each of us', [full], [full, half], [full, none], [full, half, none]],
  [
    'records by their id',
    [eva, jana],
    [{ ...eva, days: [1, 2, 3] }, jana],
    [
      { ...jana, name: 'Hana' },
      { ...eva, days: [2] },
    ],
    [
      { ...eva, days: [2, 3] },
      { ...jana, name: 'Hana' },
    ],
  ],
  [
    'a record that they removed, but I changed',
    [eva, jana],
    [{ ...eva, name: 'Ema' }, jana],
    [],
    [{ ...eva, name: 'Ema' }],
  ],
  [
    'another ingredient has its own amount',
    [milk],
    [{ ...milk, amount: 2 }],
    [{ ...flour, amount: 5 }],
    [
      { ...milk, amount: 2 },
      { ...flour, amount: 5 },
    ],
  ],
  [
    'two different records are not mixed',
    { owner: eva },
    { owner: { ...jana, days: [1, 2] } },
    { owner: { ...eva, id: 3, days: [5] } },
    { owner: { ...jana, days: [1, 2] } },
  ],
  [
    'lists by their names',
    { men: ['1'], women: ['1'] },
    { men: ['1', '2'], women: ['1'] },
    { men: [], women: ['3'] },
    { men: ['2'], women: ['3'] },
  ],
  ['nothing before', null, ['a'], ['b'], ['a', 'b']],
])('%s', (_, base, mine, theirs, both) => {
  expect(merge(base, mine, theirs)).toEqual(both)
})

// My new line goes below the nearest line above it that is still there. When the last line has
// changed, `Mo` is gone from theirs, so `Key 7` lands after `Yoga`, before `Tu` and `We`.
it.each([
  ['both have added a line', 'Yoga', 'Yoga\nPays by card', 'ALLERGIC\nYoga', 'ALLERGIC\nYoga\nPays by card'],
  ['both have added one at the end', 'Yoga', 'Yoga\nPays by card', 'Yoga\nALLERGIC', 'Yoga\nPays by card\nALLERGIC'],
  ['one has changed the first line', 'Yoga\nMo', 'Yoga\nMo\nKey 7', 'Pilates\nMo', 'Pilates\nMo\nKey 7'],
  ['one has changed the last line', 'Yoga\nMo', 'Yoga\nMo\nKey 7', 'Yoga\nTu\nWe', 'Yoga\nKey 7\nTu\nWe'],
  ['one has removed a line', 'Yoga\nMo\nTu', 'Yoga\nTu', 'Yoga\nMo\nKey 7\nTu', 'Yoga\nKey 7\nTu'],
  ['only one has written', 'Called\nKey 7', '\nKey 7\nCalled\nCalled', 'Called\nKey 7', '\nKey 7\nCalled\nCalled'],
  ['one has added a line again', 'Called\nMo', 'Called\nMo\nCalled', 'Called\nTu', 'Called\nCalled\nTu'],
  ['both have done the same', 'Yoga', 'Yoga\n\nMo', 'Yoga\n\nMo', 'Yoga\n\nMo'],
  ['it has paragraphs', 'Yoga\n\nMo', 'Yoga\n\nMo\n\nKey 7', 'New\n\nYoga\n\nMo', 'New\n\nYoga\n\nMo\n\nKey 7'],
  ['both have rewritten it', 'Yoga', 'Pays by card', 'ALLERGIC', 'Pays by card\nALLERGIC'],
  ['one has emptied it', 'Yoga', '', 'ALLERGIC', 'ALLERGIC'],
  ['the other one has emptied it', 'Yoga', 'Pays by card', '', 'Pays by card'],
])('a note when %s', (_, base, mine, theirs, both) => {
  // Blank lines have to match too: in the case with paragraphs, `Key 7` brings along the empty
  // line that stood above it in my text.
  expect(mergeNote(base, mine, theirs)).toBe(both)
})

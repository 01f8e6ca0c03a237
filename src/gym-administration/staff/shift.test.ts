import { expect, it } from 'vitest'
import { followingFrom, momentsOf, shiftOf, type Shift } from './shift'

const beep = (in_at: string, out_at: string | null) => ({ id: 1, in_at, out_at, note: null })

it.each<[what: string, in_at: string, out_at: string | null, change: Partial<Shift>, moments: (string | null)[]]>([
  [
    'a night shift stays one when only its note is changed',
    ...(['2026-12-21 22:00:37', '2026-12-22 06:00:00', {}] as const),
    ['2026-12-21 22:00:37', '2026-12-22 06:00:00'],
  ],
  ['who is in stays in', '2026-12-21 08:00:05', null, {}, ['2026-12-21 08:00:05', null]],
  [
    'the check-in keeps its seconds, the check-out has none',
    ...(['2026-12-21 08:00:05', '2026-12-21 16:12:44', { time_from: '07:30' }] as const),
    ['2026-12-21 07:30:05', '2026-12-21 16:12:00'],
  ],
  [
    'nobody leaves before they came within the same minute',
    ...(['2026-12-21 08:00:37', '2026-12-21 16:00:00', { time_to: '08:00' }] as const),
    ['2026-12-21 08:00:37', '2026-12-21 08:00:37'],
  ],
  [
    'a night whose last day was emptied still ends on the next one',
    ...(['2026-12-31 22:00:00', '2027-01-01 06:00:00', { date_to: null }] as const),
    ['2026-12-31 22:00:00', '2027-01-01 06:00:00'],
  ],
  [
    'a check-out that is taken back',
    ...(['2026-12-21 08:00:00', '2026-12-21 16:00:00', { time_to: null }] as const),
    ['2026-12-21 08:00:00', null],
  ],
])('%s', (_, in_at, out_at, change, moments) => {
  const stored = beep(in_at, out_at)
  expect(momentsOf({ ...shiftOf(stored), ...change }, stored)).toEqual(moments)
})

const day = { date_from: '2026-12-31', date_to: '2026-12-31', note: null }
it.each<[what: string, changed: 'time_from' | 'time_to', Shift, follows: Partial<Shift>]>([
  ['a later start', 'time_from', { ...day, time_from: '17:00', time_to: '16:00' }, { time_to: '17:00' }],
  ['an earlier end', 'time_to', { ...day, time_from: '17:00', time_to: '16:00' }, { time_from: '16:00' }],
  ['times in order', 'time_to', { ...day, time_from: '08:00', time_to: '16:00' }, {}],
  ['a night', 'time_to', { ...day, date_to: '2027-01-01', time_from: '22:00', time_to: '06:00' }, {}],
  [
    'a first end',
    'time_to',
    { ...day, date_to: null, time_from: '08:00', time_to: '16:00' },
    { date_to: '2026-12-31' },
  ],
  [
    'an end by night',
    'time_to',
    { ...day, date_to: null, time_from: '22:00', time_to: '06:00' },
    { date_to: '2027-01-01' },
  ],
  ['no end', 'time_from', { ...day, date_to: null, time_from: '22:00', time_to: null }, {}],
])('adjusts the shift after %s', (_, changed, shift, follows) => {
  expect(followingFrom(changed, shift)).toEqual(follows)
})

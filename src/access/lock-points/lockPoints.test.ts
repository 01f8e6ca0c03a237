import { expect, it, vi } from 'vitest'
import type { AccessModifier } from '@/store/lock-points'
import { grants, grantText } from './grants'
import { daysText, printAccessCode } from './rules'

const point = {
  permissions: ['events' as const],
  ticket_unlockables: [4, 7],
  event_unlockables: [],
  reservable_unlockables: [],
}

it('tells how many open a lock point, whether all do, or none', () => {
  expect(grants.map((grant) => grantText(point, grant))).toEqual([
    'Memberships (2)',
    'Events (All)',
    'Reservations (Disabled)',
  ])
})

it('writes days by their first letters, in the order in which they are stored', () => {
  expect(daysText([0, 3])).toBe('Su, We')
  expect(daysText([])).toBe('')
})

it('hands the access code to the print page in the hash, which is never sent to a server', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(window)
  printAccessCode({ name: 'Open day & night', uuid: '9f0c-1a5e' } as AccessModifier)
  const { pathname, searchParams, hash } = new URL(String(open.mock.calls[0]![0]), 'http://localhost')
  expect(pathname).toBe('/print/qr-code')
  expect([...searchParams]).toEqual([['title', 'Open day & night']])
  expect(decodeURIComponent(hash)).toBe('#{"access_type":"qr_access_only","access_token":"9f0c-1a5e"}')
})

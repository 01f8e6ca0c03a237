import { expect, it } from 'vitest'
import type { DocumentShare } from '@/store/attachments'
import { roomOf, targetOf } from './documents'

it('tells how much room is left, even before the documents are loaded', () => {
  expect(roomOf({ max_upload_size: 100_000, total_size: 25.5 })).toEqual({ all: 100, free: 74.5, used: 25.5 })
  expect(roomOf()).toEqual({ all: 0, free: 0, used: 0 })
})

it.each<[share: Partial<DocumentShare>, target: object]>([
  [{ shareable_type: 'Kavoro\\Client', shareable_id: null }, { text: 'All clients' }],
  [
    { shareable_type: 'Kavoro\\Client', shareable_id: 7, shareable: { user: { name: 'Jana' } } },
    { text: 'Jana', to: '/gym/clients/7' },
  ],
  [
    { shareable_type: 'Kavoro\\Client', shareable_id: 7, shareable: null },
    { text: '-', to: '/gym/clients/7' },
  ],
  [{ shareable_type: 'Kavoro\\Gym', shareable_id: null }, { text: 'Public' }],
  [{ shareable_type: 'Kavoro\\Category', shareable_id: 3, shareable: { name: 'Student' } }, { text: 'Student' }],
])('tells whom %j reaches', (share, target) => {
  expect(targetOf(share as DocumentShare)).toEqual(target)
})

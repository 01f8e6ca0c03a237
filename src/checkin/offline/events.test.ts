import { expect, it } from 'vitest'
import type { OfflineEvent } from '@/store/backup'
import { formatEvents } from './events'

it.each<[Partial<OfflineEvent>, color: string]>([
  [{ public: '1', color: 'ff8800' }, '#ff8800'],
  [{ public: '1', color: '#ff8800' }, '#ff8800'],
  [{ public: '1', color: '' }, 'primary'],
  [{ public: '0', color: 'ff8800' }, '#757575'],
  [{ public: '1', color: 'ff8800', canceled: 1 }, '#000000'],
  [{ public: '1', color: 'ff8800', canceled: 1, isOld: true }, '#757575'],
])('draws the event %j in %s', (event, color) =>
  expect(formatEvents([event as OfflineEvent])[0]).toMatchObject({ color }),
)

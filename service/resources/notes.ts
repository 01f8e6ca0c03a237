import { plainList } from '../lists'
import { perGym } from '../state'
import { at, minutesAgo, now } from '../time'

const notes = perGym(() => [
  { id: 1, body: 'The left treadmill is being repaired on Thursday.', updated_at: minutesAgo(95) },
  {
    id: 2,
    body: 'Mr Baláž forgot his watch in locker 14. It lies in the drawer under the till, please give it to him when he comes.\n\nHe usually trains on Monday and Wednesday evenings.',
    updated_at: at(-1, '19:42'),
  },
  { id: 3, body: 'New towels: second shelf.', updated_at: at(-6, '08:10') },
])

export default plainList({
  path: 'api/v2/manager/notes',
  key: 'notes',
  rows: notes,
  keys: 'body!',
  read: ({ body }) => ({ body, updated_at: now() }),
})

import { perGym } from '../state'
import { at, newId } from '../time'

/** What clients owe for classes. */
export const arrears = perGym(({ clients }) =>
  clients
    .filter((_, index) => index % 7 === 1)
    .flatMap(({ id }) => [
      {
        id: newId(),
        client_id: id,
        title: 'Circuit training: absent without signing out',
        amount: 6.5,
        created_at: at(-6, '18:00'),
        paid_at: null as string | null,
        note: null as string | null,
      },
      {
        id: newId(),
        client_id: id,
        title: 'Morning yoga',
        amount: 8,
        created_at: at(-20, '07:30'),
        paid_at: at(-18, '17:12'),
        note: 'Paid in cash, no change',
      },
    ]),
)

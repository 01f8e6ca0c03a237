import type { Gym } from '../gyms'
import { perGym } from '../state'
import { at } from '../time'

interface Note {
  id: number
  body: string
  updated_at: string
}

const bodies = [
  'Prefers the locker near the door.',
  'Knee surgery last autumn: no leg press, no running. The physiotherapist wants to see the training plan first and will call on the first Monday of each month.',
  'Brings a guest on Fridays.',
]

const notes = perGym(
  ({ clients }) =>
    new Map<number, Note[]>(
      clients
        .filter((_, index) => index % 5 === 1)
        .map(({ id }, index) => [
          id,
          bodies
            .slice(0, 1 + (index % 3))
            .map((body, position) => ({ id: id * 10 + position, body, updated_at: at(-3 - 9 * position, '10:24') })),
        ]),
    ),
)

export function notesOf(gym: Gym, clientId: number): Note[] {
  if (!notes(gym).has(clientId)) notes(gym).set(clientId, [])
  return notes(gym).get(clientId)!
}

import { perGym } from './state'

/** What members book by the hour, with the trainer whose it is: the first is the demo's trainer. */
export const reservables = perGym(() => [
  { id: 1, name: 'Personal training', trainer: { connectable_id: 3 } },
  { id: 2, name: 'Squash court', trainer: null },
])

export const calendars = perGym(() => [
  { id: 1, name: 'Group classes', trainer_id: null },
  { id: 2, name: 'Simona’s classes', trainer_id: 3 },
])

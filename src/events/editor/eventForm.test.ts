import { expect, it } from 'vitest'
import type { GymEvent } from '@/store/events'
import { startOf, trainersOf, type Editor } from './eventForm'

const spinning = {
  id: 101,
  title: 'Spinning',
  name: 'Spinning',
  start: '2026-12-24 18:00:00',
  color: 'E0013F',
  capacity: 16,
  maxBackups: 3,
  vat_amount: '20',
  allowedTickets: [4],
  trainer_id: 11,
  trainer: 'Tomáš Varga',
  event_calendar_id: 1,
  client_priority: '',
  deadline: '2026-12-22 18:00:00',
  deadline_hours: '48',
  login_deadline: null,
  login_deadline_hours: '0',
} as unknown as GymEvent

const editor = (given: Partial<Editor>): Editor =>
  ({ item: spinning, updatableEventType: 'template', trainers: [], ...given }) as Editor
const within = {
  activeTrainer: { id: 12 } as Editor['activeTrainer'],
  activeCalendar: { id: 3 } as Editor['activeCalendar'],
}

it('turns a record into the values of the fields', () => {
  expect(startOf(editor({}))).toMatchObject({
    ...{ name: 'Spinning', date_from: '18:00', max_backups: 3, tickets: [4], color: '#E0013F', vat_amount: 20 },
    ...{ deadline: '48', login_deadline: null, client_priority: null, trainer_id: 11, event_calendar_id: 1 },
  })
})

it.each<[string, Partial<Editor>, calendar: number, trainer: number]>([
  ['leaves a template in its own calendar, with its own trainer', {}, 1, 11],
  ['puts a new class into the open calendar, with its trainer', { updatableEventType: 'event_dropped' }, 3, 12],
  ['puts a changed class into the open calendar, too', { updatableEventType: 'event_update' }, 3, 12],
  ['begins a new template in the open calendar', { item: null }, 3, 12],
])('%s', (_, given, event_calendar_id, trainer_id) => {
  expect(startOf(editor({ ...within, ...given }))).toMatchObject({ trainer_id, event_calendar_id })
})

it('keeps the name of a trainer who is hidden by now, and shows no number for a deleted one', () => {
  const deleted = { ...spinning, trainer: null } as unknown as GymEvent
  expect(trainersOf(editor({ item: deleted })).at(-1)).toEqual({ title: '-', value: 11 })
  expect(trainersOf(editor({})).at(-1)).toEqual({ title: 'Tomáš Varga', value: 11 })
  const trainers = [{ id: 11, user: { name: 'Tomáš Varga' } }] as Editor['trainers']
  expect(trainersOf(editor({ trainers }))).toHaveLength(2)
})

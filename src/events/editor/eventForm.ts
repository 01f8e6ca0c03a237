import type { useForm } from '@/core/form'
import type { Option } from '@/platform/http'
import { t } from '@/platform/texts'
import type { EventCalendar } from '@/store/event-calendars'
import type { EventBody, EventTemplate, GymEvent } from '@/store/events'
import type { Trainer } from '@/store/trainers'

/** The fields of an event or a template. Its date, and whether it is published, come from the page. */
export type EventForm = Omit<EventBody, 'final' | 'date' | 'base_event_id'>
export type EventFormFields = ReturnType<typeof useForm<EventForm>>

/**
 * What is edited: a template; a new class ("event", or "event_dropped" when a template was dragged into the calendar);
 * a published class; or all coming classes of a template.
 */
export type Task = 'template' | 'event' | 'event_dropped' | 'event_update' | 'all_events'

/** What the screen around the editor gives to it. */
export interface Editor {
  /** The event or template to change, or the template to publish. */
  item: GymEvent | EventTemplate | null
  updatableEventType?: Task
  /** The day of a new class, "YYYY-MM-DD". */
  createDate?: string | null
  /** The trainer whose classes the calendar shows, if it doesn't show all. */
  activeTrainer?: Trainer | null
  /** The open calendar. */
  activeCalendar?: EventCalendar | null
  trainers: Trainer[]
  allowedTickets: Option[]
  locks?: Option[]
  eventCalendars: EventCalendar[]
}

export const isNewClass = ({ updatableEventType: task }: Editor) => task === 'event' || task === 'event_dropped'

export const newEvent = (): EventForm => ({
  name: '',
  date_from: '',
  duration: '',
  trainer_id: null,
  event_calendar_id: null,
  capacity: '',
  minimum_capacity: 0,
  max_backups: '',
  price: '',
  vat_amount: 0,
  price_alternatives: [],
  gender: 'all',
  allowed: 'all',
  phone_number_settings: 'allowed',
  no_ticket_disabled: 0,
  all_tickets_enabled: 0,
  tickets: [],
  enable_card_payments: 0,
  no_card_disabled: 0,
  benefit_cards_extra_fees: null,
  deadline: null,
  login_deadline: null,
  minimum_capacity_deadline: null,
  client_priority: null,
  client_priority_deadline: null,
  maximum_prioritized: 0,
  locks: [],
  color: '#E0013F',
  maximum_extra_attendees: 0,
  currency: null,
  profit_type: '',
  profit_amount: '',
  description: '',
  public: '1',
  hide_capacity: '0',
})

type Deadline = 'deadline' | 'login_deadline' | 'client_priority_deadline' | 'minimum_capacity_deadline'

/**
 * The fields show a deadline in hours before the class. The hours are stored even for a deadline that is turned off,
 * which has no date.
 */
const hoursOf = (record: GymEvent, deadline: Deadline) =>
  record[deadline] ? String(record[`${deadline}_hours`]) : null

export const formOf = (record: GymEvent | EventTemplate): EventForm => ({
  ...record,
  name: record.title,
  date_from: record.start.slice(11, 16),
  max_backups: record.maxBackups,
  tickets: record.allowedTickets,
  color: record.color && `#${record.color.replace('#', '')}`,
  deadline: hoursOf(record, 'deadline'),
  login_deadline: hoursOf(record, 'login_deadline'),
  client_priority_deadline: hoursOf(record, 'client_priority_deadline'),
  minimum_capacity_deadline: hoursOf(record, 'minimum_capacity_deadline'),
  client_priority: record.client_priority || null,
  profit_type: record.profit_type ?? '',
  price_alternatives: record.price_alternatives ?? [],
  vat_amount: Number(record.vat_amount),
  trainer_id: Number(record.trainer_id) || null,
  event_calendar_id: Number(record.event_calendar_id) || null,
})

/** An existing template keeps its calendar and its trainer, whichever calendar it is edited from. */
const isStoredTemplate = ({ item, updatableEventType }: Editor) => Boolean(item) && updatableEventType === 'template'

/**
 * While the page shows only one trainer's classes, every class that is edited there belongs to that trainer.
 * `undefined`: staff choose the trainer.
 */
export const givenTrainer = (editor: Editor) => (isStoredTemplate(editor) ? undefined : editor.activeTrainer?.id)

/** The form at its opening. */
export function startOf(editor: Editor): EventForm {
  const form = editor.item ? formOf(editor.item) : newEvent()
  return {
    ...form,
    trainer_id: givenTrainer(editor) ?? form.trainer_id,
    event_calendar_id: (!isStoredTemplate(editor) && editor.activeCalendar?.id) || form.event_calendar_id,
  }
}

/** The trainers to choose from. The event's own trainer is among them even if hidden or deleted by now. */
export function trainersOf({ trainers, item }: Editor) {
  const offered = trainers.map(({ id, user }) => ({ title: user.name, value: id }))
  const own = Number(item?.trainer_id)
  const isGone = own && !offered.some(({ value }) => value === own)
  return [
    { title: t('no_trainer'), value: null },
    ...offered,
    ...(isGone ? [{ title: item?.trainer ?? '-', value: own }] : []),
  ]
}

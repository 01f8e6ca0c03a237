/*
 * Manages a gym's event calendars and their weekly settings. The routes change the shared list
 * from calendars(gym) in place, and deleting also rewrites the events that point at the calendar.
 * Settings are kept apart, under scheduleOf, where one route stores a week and another reads the
 * times of a single date.
 */
import { done, refuse, takes, type Routes } from '../calls'
import { calendars, type Calendar } from '../demo/bookables'
import { scheduleOf } from '../demo/schedules'
import { events } from '../demo/timetable'
import { find, remove } from '../lists'
import { scheduleRoutes, storeWeek, timesOn } from '../schedules'
import { newId } from '../time'

const KEYS = `type name! visible email_notifications trainer_id intersection_max_attendees closest_reservation_minutes
  days_latest_reservation sub_calendar_tracks`

export default {
  'POST api/v2/manager/event-calendars': takes(KEYS, ({ gym, body }) => {
    // The last two keys override the body, so a new calendar is not the primary one.
    calendars(gym).push({ ...body, id: newId(), default_calendar: false })
    return done('Created')
  }),

  'PUT api/v2/manager/event-calendars/:id': takes(KEYS, ({ gym, params, body }) => {
    Object.assign(find(calendars(gym), params.id!), body)
    return done()
  }),

  /** The events of a deleted calendar move to the primary one. */
  'DELETE api/v2/manager/event-calendars/:id': ({ gym, params }) => {
    const { id, default_calendar } = find(calendars(gym), params.id!)
    if (default_calendar) refuse({ id: ['The primary calendar cannot be deleted.'] })
    const primary = calendars(gym).find((calendar) => calendar.default_calendar)!
    // Done before the removal, so that no event is left with the id of a calendar that is gone.
    for (const event of events(gym)) if (event.event_calendar_id === id) event.event_calendar_id = primary.id
    remove(calendars(gym), id)
    return done('Deleted')
  },

  'POST api/v2/manager/event-calendars/reorder': takes('items', ({ gym, body }) => {
    const order = body.items.map(({ id }: Calendar) => id)
    // A calendar missing from items has index -1 and comes first: 1, 2, 3 with the order 3, 1
    // becomes 2, 3, 1.
    calendars(gym).sort((a, b) => order.indexOf(a.id) - order.indexOf(b.id))
    return done()
  }),

  ...scheduleRoutes('api/v2/manager/event-calendars', 'calendar'),

  'GET api/v2/manager/event-calendars/:id/settings/:date': ({ gym, params }) => {
    const times = timesOn(scheduleOf(gym, 'calendar', params.id!), params.date!)
    return { setting: times.length ? { times } : null }
  },

  'PUT api/v2/manager/event-calendars/:id/settings': takes('settings allowed_times', ({ gym, params, body }) => {
    scheduleOf(gym, 'calendar', params.id!).settings = storeWeek(body.settings)
    return done()
  }),
} satisfies Routes

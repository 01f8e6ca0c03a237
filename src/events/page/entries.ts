import { lightenHexColor } from '@/core/colors'
import type { GymEvent } from '@/store/events'
import { shallowReactive } from 'vue'
import type { CalendarEntry } from '../entry'

const toWholeNumber = (value: unknown) => Number.parseInt(String(value), 10) || 0

const hexOf = (color: string) => color && `#${color.replace('#', '')}`

/** Events that are over or aren't published yet are paler. */
function shadeOf({ color, isOld, canceled, public: isPublic }: GymEvent) {
  if (canceled) return 'black'
  const own = hexOf(color)
  if (isOld || Number(isPublic) !== 1) return own ? lightenHexColor(own, 0.6) : 'grey'
  return own || 'primary'
}

/** Turns an event into an entry of the calendar. The entry is reactive, so that marking it shows at once. */
export const entryOf = (event: GymEvent): CalendarEntry =>
  shallowReactive({
    id: event.id,
    name: event.title,
    start: event.start,
    end: event.end,
    color: shadeOf(event),
    timed: true,
    trainer: event.trainer,
    selected: false,
    capacity: event.capacity,
    capacityUsed: event.capacityUsed,
    capacityPercent:
      toWholeNumber(event.capacity) && (toWholeNumber(event.capacityUsed) / toWholeNumber(event.capacity)) * 100,
    attendee_names: event.attendee_names,
    client_priority: event.client_priority,
    track_index: event.track_index,
    event,
  })

/** A course has an entry for each of its days, all with one id. */
export const keyOf = ({ id, start }: CalendarEntry) => `${id} ${start}`

/** A template's colour, for CSS. */
export const colorOf = ({ color }: Pick<GymEvent, 'color'>) => fillOf(hexOf(color) || 'primary')

/** An entry's colour, for CSS. */
export const fillOf = (color: string) => (color === 'primary' ? 'rgb(var(--v-theme-primary))' : color)

/** The hour at which the earliest event begins. */
export const firstHourOf = (entries: CalendarEntry[]) =>
  entries.length ? Math.min(...entries.map(({ start }) => Number(start.slice(11, 13)))) : 0

import type { OfflineEvent } from '@/store/backup'

const GREY = '#757575'
const toInteger = (value: unknown) => Number.parseInt(String(value), 10)

function colorOf({ isOld, canceled, public: isPublic, color }: OfflineEvent) {
  if (isOld) return GREY
  if (canceled) return '#000000'
  if (toInteger(isPublic) !== 1) return GREY
  return color ? `#${color.replace('#', '')}` : 'primary'
}

/** The events as entries of the calendar. */
export const formatEvents = (events: OfflineEvent[]) =>
  events.map((event) => ({
    id: event.id,
    name: event.title,
    start: event.start,
    end: event.end,
    color: colorOf(event),
    timed: true,
    /** Above 100 when more have signed in than there is room for; not a finite number without a capacity. */
    capacityPercent: (100 / toInteger(event.capacity)) * toInteger(event.capacityUsed),
    event,
  }))

export type CalendarEntry = ReturnType<typeof formatEvents>[number]

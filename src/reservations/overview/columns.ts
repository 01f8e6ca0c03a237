import dayjs from 'dayjs'
import { formatTime } from '@/core/formats'
import { placeEntries, type Span } from '@/shell/widgets/day/placement'

/** Somebody's booking on a day; the category is the resource's name. */
export interface DayReservation extends Span {
  name: string
  category: string
}

/** The times of a booking, as "08-09:30": short, since a column has little room. */
export const timesOf = ({ start, end }: Span) => `${formatTime(start).replace(':00', '')}-${formatTime(end)}`

/** The hours before the current one are left out, also on past days, unless somebody wants to see them. */
export const firstHourOf = (date: string, now: Date, showsFinished: boolean) =>
  showsFinished || date > dayjs(now).format('YYYY-MM-DD') ? 0 : now.getHours()

/** Each resource with its bookings; `lanes` is how many of them stand side by side at most. */
export const columnsOf = <Resource extends { name: string }>(
  resources: Resource[],
  reservations: DayReservation[],
  date: string,
  firstHour: number,
) =>
  resources.map((resource) => {
    const own = reservations.filter(({ category }) => category === resource.name)
    const placed = placeEntries(own, date, { from: firstHour * 60, least: 10 })
    return { resource, placed, lanes: Math.max(1, ...placed.map(({ columns }) => columns)) }
  })

/** The height of an hour at which the shortest slot has room for two lines, in pixels. */
export const hourHeight = (slots: (number | string | undefined)[]) =>
  Math.min(120, Math.max(60, ...slots.map((minutes) => (40 * 60) / (Number(minutes) || 60))))

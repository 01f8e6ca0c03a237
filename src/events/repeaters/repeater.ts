import dayjs from 'dayjs'
import { getRandomColorFromString } from '@/core/colors'
import { weekday_names_chronological } from '@/core/options'
import { t } from '@/core/texts'
import type { EventRepeater } from '@/store/events'

const DAY = 24 * 60

/** A time of the day so many minutes later. It belongs to no date, so that a clock change doesn't move it. */
export function timeAfter(time: string, minutes: number) {
  const [hour, minute] = time.split(':').map(Number)
  const later = (hour! * 60 + minute! + minutes) % DAY
  return [Math.floor(later / 60), later % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

export const timesOf = ({ time_from, time_to }: EventRepeater) => [time_from.slice(0, 5), time_to.slice(0, 5)] as const

export const dayNames = ({ repeat_days }: EventRepeater) =>
  repeat_days.map((day) => t(`days.${weekday_names_chronological[Number(day)]!}`)).join(', ')

/** A repeater on one day of the week that the calendar shows. */
export interface RepeaterEntry {
  /** "YYYY-MM-DD HH:mm" */
  start: string
  end: string
  color: string
  index: number
  repeater: EventRepeater
}

/** Any week will do, as long as no day in it is today. */
export const shownWeek = () => dayjs().add(10, 'year').format('YYYY-MM-DD')

export const entriesOf = (repeaters: EventRepeater[], week: string): RepeaterEntry[] =>
  repeaters.flatMap((repeater, index) => {
    const { active, repeat_days } = repeater
    const [from, to] = timesOf(repeater)
    const color = active ? getRandomColorFromString(`${repeat_days.join('.')}${from.replace(':', ',')}`) : 'grey'
    return repeat_days.map((day) => {
      const date = dayjs(week).day(Number(day))
      const last = to > from ? date : date.add(1, 'day') // past midnight
      return {
        start: `${date.format('YYYY-MM-DD')} ${from}`,
        end: `${last.format('YYYY-MM-DD')} ${to}`,
        color,
        index,
        repeater,
      }
    })
  })

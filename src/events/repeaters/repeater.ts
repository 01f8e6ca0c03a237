import dayjs from 'dayjs'
import { getRandomColorFromString } from '@/core/colors'
import { dayName } from '@/core/options'
import { DAY, minutesOf, timeOf } from '@/core/times'
import type { EventRepeater } from '@/store/events'

/** Adds minutes to a time of day. It reckons without a date, so that a change of the clocks doesn't matter. */
export const timeAfter = (time: string, minutes: number) => timeOf((minutesOf(time) + minutes) % DAY)

export const timesOf = ({ time_from, time_to }: EventRepeater) => [time_from.slice(0, 5), time_to.slice(0, 5)] as const

export const dayNames = ({ repeat_days }: EventRepeater) => repeat_days.map((day) => dayName(Number(day))).join(', ')

/** A repeater on one day of the week that the calendar shows. */
export interface RepeaterEntry {
  /** "YYYY-MM-DD HH:mm" */
  start: string
  end: string
  color: string
  index: number
  repeater: EventRepeater
}

/** The week that the calendar shows. It is years ahead, since the calendar would mark today in the current week. */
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

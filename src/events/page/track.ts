import dayjs from 'dayjs'
import { formatTime } from '@/core/formats'
import { DAY, minutesOf } from '@/core/times'
import { t } from '@/platform/texts'
import type { CalendarEntry } from '../entry'
import type { Plan } from './usePlan'

/** A part of a day in which a variable calendar can be booked, in minutes from midnight. */
export interface Window {
  from: number
  to: number
}

const minuteOf = (moment: string) => minutesOf(moment.slice(11, 16))

/**
 * Reads the parts of a day. They are stored with a date, which doesn't matter. A part that ends at midnight or in the
 * morning goes on until the end of the day: what begins later is another day's.
 */
export const windowsOf = (times: { time_from: string; time_to: string }[]): Window[] =>
  times
    .map(({ time_from, time_to }) => ({ from: minuteOf(time_from), to: minuteOf(time_to) }))
    .map(({ from, to }) => ({ from, to: to > from ? to : DAY }))
    .sort((a, b) => a.from - b.from)

/** The starts of the slots that fit into a window. */
export const slotsOf = ({ from, to }: Window, length: number) =>
  Array.from({ length: Math.floor((to - from) / length) }, (_, index) => from + index * length)

/**
 * The slot at a point of the window; `share` is 0 at its start and 1 at its end. Time at the end that is too short for
 * a slot belongs to the last one.
 */
export function slotAt({ from, to }: Window, length: number, share: number): number | undefined {
  const slots = slotsOf({ from, to }, length)
  const index = Math.floor((share * (to - from)) / length)
  return slots[Math.max(0, Math.min(index, slots.length - 1))]
}

/** The full hours that a window is labelled with. */
export const hoursOf = ({ from, to }: Window) =>
  Array.from({ length: Math.floor(to / 60) - Math.floor(from / 60) }, (_, index) => (Math.ceil(from / 60) + index) * 60)

/** How much of the windows has passed, from 0 to 1. */
export function shareBefore(windows: Window[], now: Date) {
  const minute = now.getHours() * 60 + now.getMinutes()
  const sum = (lengthOf: (window: Window) => number) => windows.reduce((total, window) => total + lengthOf(window), 0)
  const passed = sum(({ from, to }) => Math.max(0, Math.min(minute, to) - from))
  return passed / (sum(({ from, to }) => to - from) || 1)
}

/** An event that begins at the very end of a window belongs to it, too. */
export const startsIn = ({ from, to }: Window, { start }: CalendarEntry) =>
  from <= minuteOf(start) && minuteOf(start) <= to

/** Sorts the entries into the tracks. Those that belong to none come last, without a title. */
export function tracksOf(names: string[] | null, entries: CalendarEntry[]) {
  const titles = names ?? []
  const indexOf = ({ track_index }: CalendarEntry) =>
    track_index === null || track_index === '' ? Number.NaN : Number(track_index)
  const tracks: { title?: string; index: number | null; entries: CalendarEntry[] }[] = titles.map((title, index) => ({
    title,
    index,
    entries: entries.filter((entry) => indexOf(entry) === index),
  }))
  const others = entries.filter((entry) => !(indexOf(entry) in titles))
  return others.length || !titles.length ? [...tracks, { index: null, entries: others }] : tracks
}

/**
 * Remembers what the calendar shows on a track, since a colleague may give a time away while somebody chooses it. For
 * `checkShown`: `takenBy` says in words what stands at a time, and where the event stands that is to be moved there.
 */
export function watchTrack(plan: Plan, trackIndex: number | null) {
  let { entries } = plan
  return {
    takenBy(start: string, minutes: number, movedId?: number): string[] {
      const end = dayjs(start).add(minutes, 'minute')
      const tracks = tracksOf(plan.activeCalendar?.sub_calendar_tracks ?? null, entries)
      const track = tracks.find(({ index }) => index === trackIndex)?.entries ?? []
      const isThere = (entry: CalendarEntry) =>
        !entry.event.canceled && end.isAfter(entry.start) && dayjs(start).isBefore(entry.end)
      const found = entries.filter((entry) => entry.id === movedId || (track.includes(entry) && isThere(entry)))
      return found.length ? found.map((entry) => `${formatTime(entry.start)} ${entry.name}`) : [t('free_capacity')]
    },
    async renew() {
      await plan.events.renew()
      entries = plan.entries
    },
  }
}

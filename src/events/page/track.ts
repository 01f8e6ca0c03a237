import { DAY, minutesOf } from '@/core/times'
import type { CalendarEntry } from '../entry'

/** A part of a day in which a variable calendar has events, in minutes from midnight. */
export interface Window {
  from: number
  to: number
}

const minuteOf = (moment: string) => minutesOf(moment.slice(11, 16))

/** The parts of a day from stored dates, of which only the time counts. What ends at midnight ends with the day. */
export const windowsOf = (times: { time_from: string; time_to: string }[]): Window[] =>
  times
    .map(({ time_from, time_to }) => ({ from: minuteOf(time_from), to: minuteOf(time_to) || DAY }))
    .sort((a, b) => a.from - b.from)

/** The starts of the slots that fit into a window. */
export const slotsOf = ({ from, to }: Window, length: number) =>
  Array.from({ length: Math.floor((to - from) / length) }, (_, index) => from + index * length)

/** The slot under a point of the window, given as a share of its width. What is left at its end belongs to the last. */
export function slotAt({ from, to }: Window, length: number, share: number): number | undefined {
  const slots = slotsOf({ from, to }, length)
  const index = Math.floor((share * (to - from)) / length)
  return slots[Math.max(0, Math.min(index, slots.length - 1))]
}

/** The full hours that a window is labelled with. */
export const hoursOf = ({ from, to }: Window) =>
  Array.from({ length: Math.floor(to / 60) - Math.floor(from / 60) }, (_, index) => (Math.ceil(from / 60) + index) * 60)

/** How much of the windows is over at a time of their day, from 0 to 1. */
export function shareBefore(windows: Window[], now: Date) {
  const minute = now.getHours() * 60 + now.getMinutes()
  const sum = (lengthOf: (window: Window) => number) => windows.reduce((total, window) => total + lengthOf(window), 0)
  const passed = sum(({ from, to }) => Math.max(0, Math.min(minute, to) - from))
  return passed / (sum(({ from, to }) => to - from) || 1)
}

/** What begins at a window's very end belongs to it, too. */
export const startsIn = ({ from, to }: Window, { start }: CalendarEntry) =>
  from <= minuteOf(start) && minuteOf(start) <= to

/** The entries of each track by their numbers; what belongs to none comes last, without a title. */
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

import dayjs from 'dayjs'
import type { Employee, EmployeeBeep } from '@/store/employees'

/** Somebody's time at work as a person corrects it: days as "YYYY-MM-DD", times as "HH:mm". */
export interface Shift {
  date_from: string
  time_from: string
  /** Null while the employee is at work. */
  date_to: string | null
  time_to: string | null
  note: string | null
}

/** Which direction a manual entry has: out for somebody who is at work. */
export const nextDirection = ({ last_beep: last }: Employee) => (last && !last.out_at ? 'out' : 'in')

const dayOf = (moment: string) => moment.slice(0, 10)
const timeOf = (moment: string) => moment.slice(11, 16)

export const shiftOf = ({ in_at, out_at, note }: EmployeeBeep): Shift => ({
  date_from: dayOf(in_at),
  time_from: timeOf(in_at),
  date_to: out_at && dayOf(out_at),
  time_to: out_at && timeOf(out_at),
  note,
})

/**
 * What else changes with a time. Within a day the other time moves along, so that nobody leaves before they came. A
 * check-out without a day belongs to the same shift, which may end after midnight.
 */
export function followingFrom(changed: 'time_from' | 'time_to', shift: Shift): Partial<Shift> {
  const { date_from, time_from, date_to, time_to } = shift
  if (!date_from || !time_from || !time_to) return {}
  const endsEarlier = time_to < time_from
  if (!date_to) return { date_to: dayjs(date_from).add(Number(endsEarlier), 'day').format('YYYY-MM-DD') }
  if (date_to !== date_from || !endsEarlier) return {}
  return changed === 'time_from' ? { time_to: time_from } : { time_from: time_to }
}

/**
 * The times as the service takes them. The check-in keeps its seconds. A check-out in the same minute gets the same
 * time, so that it is never before the check-in.
 */
export function momentsOf(shift: Shift, stored: EmployeeBeep) {
  const { date_from, time_from, time_to } = shift
  const inAt = `${date_from} ${time_from}:${stored.in_at.slice(17, 19) || '00'}`
  if (!time_to) return [inAt, null] as const
  const outAt = `${shift.date_to || followingFrom('time_to', shift).date_to} ${time_to}:00`
  return [inAt, outAt.slice(0, 16) === inAt.slice(0, 16) ? inAt : outAt] as const
}

import type { Beep, Client } from './clients'
import { reservations } from './demo/reservations'
import { events } from './demo/timetable'
import { otherVisits } from './demo/visits'
import type { Gym } from './gyms'
import { isWithin } from './sales'
import { day, daysOn, now } from './time'

export interface Period {
  date_from: string
  date_to: string
}

/** The days of a period for which the demo gym has records: these go back two months from today. */
export const daysOf = ({ date_from, date_to }: Period) =>
  daysOn([0, 1, 2, 3, 4, 5, 6], [date_from, day(-60)].sort()[1]!, [date_to, day()].sort()[0]!)

/** "2026-12-20 07" for each hour that has begun, the newest first. */
export const hoursOf = (period: Period) =>
  daysOf(period)
    .flatMap((date) => Array.from({ length: 24 }, (_, hour) => `${date} ${String(hour).padStart(2, '0')}`))
    .filter((hour) => hour <= now())
    .reverse()

export const entriesOf = ({ beeps }: Client, period: Period) =>
  beeps.filter(({ inout, created_at }) => inout === 'in' && isWithin(created_at, period))

/** Counts visits by the day or by the hour, whichever the slots are. */
export function countVisits(gym: Gym, slots: string[]) {
  const counts = new Map(
    slots.map((slot) => [
      slot,
      {
        created_at: `${slot}${' 00:00:00'.slice(slot.length - 10)}`,
        men: 0,
        women: 0,
        men_clients: 0,
        women_clients: 0,
      },
    ]),
  )
  const slotOf = (time: string) => counts.get(time.slice(0, slots[0]?.length))
  for (const { gender, created_at } of otherVisits(gym)) {
    const slot = slotOf(created_at)
    if (slot) slot[gender]++
  }
  for (const { user, beeps } of gym.clients)
    for (const { inout, created_at } of beeps) {
      const slot = inout === 'in' && slotOf(created_at)
      if (slot) slot[user.gender === 'man' ? 'men_clients' : 'women_clients']++
    }
  return [...counts.values()]
}

/** Corrects how many people without a registration came in an hour. */
export function correctVisits(gym: Gym, hour: string, counts: { men: number; women: number }) {
  const visits = otherVisits(gym)
  const kept = visits.filter(({ created_at }) => !created_at.startsWith(hour))
  const corrected = (['men', 'women'] as const).flatMap((gender) =>
    Array.from({ length: counts[gender] }, () => ({ gender, created_at: `${hour}:30:00` })),
  )
  visits.splice(0, visits.length, ...kept, ...corrected)
}

/** How many minutes a visit takes on average. Visits that haven't ended don't count. */
export function averageStay(gym: Gym, period: Period): number {
  const stays = gym.clients.flatMap((client) =>
    entriesOf(client, period).flatMap((entry) => {
      const exit = client.beeps.find(({ pip_id }) => pip_id === entry.pip_link)
      return exit ? (Date.parse(exit.created_at) - Date.parse(entry.created_at)) / 60_000 : []
    }),
  )
  return stays.length ? stays.reduce((sum, stay) => sum + stay, 0) / stays.length : 0
}

/** When somebody came: by a check-in, to a class or to what was booked. */
const visitTimes: Record<string, (gym: Gym, client: Client) => string[]> = {
  beeps: (_, { beeps }) => beeps.filter(({ inout }) => inout === 'in').map(({ created_at }) => created_at),
  events: (gym, { id }) =>
    events(gym)
      .filter(({ date, signIns }) => date && signIns.some(({ client_id, backup }) => client_id === id && !backup))
      .map(({ date }) => date!),
  reservations: (gym, { id }) =>
    reservations(gym)
      .filter(({ client_id, signed_out_at }) => client_id === id && !signed_out_at)
      .map(({ times }) => times[0]!.time_from),
}

export function visitsBySource(
  gym: Gym,
  client: Client,
  sources: string[],
  isMeant: (time: string) => boolean,
): number {
  return sources.flatMap((source) => visitTimes[source]!(gym, client)).filter(isMeant).length
}

export const isUnpaid = ({ status }: Beep) => status === 'notActive'

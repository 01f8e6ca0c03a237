import type { Client } from './clients'
import { achievements, type Achievement } from './demo/achievements'

const dayNumber = (time: string) => Date.parse(time.slice(0, 10)) / 86_400_000

/** Numbers the visits: in all, within a month, within a week or within a row of days, as `kind` says. */
function counted(times: string[], kind: string): number[] {
  let count = 0
  return times.map((time, index) => {
    const former = times[index - 1] ?? time
    const goesOn = {
      visits: true,
      visits_per_month: former.slice(0, 7) === time.slice(0, 7),
      visits_per_week: Math.floor((dayNumber(former) + 3) / 7) === Math.floor((dayNumber(time) + 3) / 7),
      visits_in_a_row: dayNumber(time) - dayNumber(former) <= 1,
    }[kind]
    return (count = goesOn ? count + 1 : 1)
  })
}

/** What a client has reached, and when, and what is still to reach. */
export function achievementsOf({ beeps }: Client) {
  const times = beeps
    .filter(({ inout }) => inout === 'in')
    .map(({ created_at }) => created_at)
    .reverse()
  const reachedAt = ({ name }: Achievement) => {
    const [count, ...kind] = name.split('_')
    return times[counted(times, kind.join('_')).indexOf(Number(count))]
  }
  return {
    achievements: achievements.map((list) => list.filter((one) => !reachedAt(one))),
    my_achievements: achievements
      .flat()
      .filter(reachedAt)
      .map((one) => ({ ...one, pivot: { created_at: reachedAt(one) } })),
  }
}

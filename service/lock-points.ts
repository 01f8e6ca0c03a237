import { createLog, otherLogs, type Log } from './demo/lock-points'
import type { Gym } from './gyms'
import { newestFirst } from './lists'

/** The key of a device, which nobody can read again. */
export const newKey = (id: number) => `${id}|${crypto.randomUUID().replaceAll('-', '')}`

export const logAccess = (gym: Gym, fields: Partial<Log>) => void otherLogs(gym).push(createLog(fields))

/** Who went through the lock points on a day, the newest first. */
export function accessLogs(gym: Gym, date: string): Log[] {
  const checkIns = gym.clients.flatMap(({ id: handling_id, user, beeps }) =>
    beeps
      .filter(({ method, created_at }) => method === 'lockpoint' && created_at.startsWith(date))
      .map(({ id, inout, created_at }) => {
        const isIn = inout === 'in'
        return createLog({
          id,
          inout: isIn ? 1 : 0,
          lock_point: { name: isIn ? 'Turnstile in' : 'Turnstile out' },
          type: 'client',
          created_at,
          handling_type: 'Kavoro\\Client',
          handling_id,
          handling_name: user.name,
        })
      }),
  )
  return otherLogs(gym)
    .filter(({ created_at }) => created_at.startsWith(date))
    .concat(checkIns)
    .sort(newestFirst)
}

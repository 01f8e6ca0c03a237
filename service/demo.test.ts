import { afterEach, expect, it, vi } from 'vitest'
import { askAs } from '../tests/ask'
import { createGyms } from './demo/gyms'
import { charge } from './memberships'
import { calls } from './resources'
import { createService } from './server'
import { day } from './time'
import { isInGym } from './visits'

afterEach(() => void vi.useRealTimers())

it('has the same records under the same ids at every start', async () => {
  const records = async () => {
    const { gyms, close } = await createService()
    await close()
    return gyms.map(({ clients, orders }) => [
      clients.map(({ beeps }) => beeps.map(({ id }) => id)),
      orders.map(({ id }) => id),
    ])
  }
  expect(await records()).toEqual(await records())
})

it('answers also in a gym that has no clients yet', async () => {
  const service = await createService({ clientOrigin: location.origin })
  service.gyms[0]!.clients.length = 0
  const ask = askAs(service)
  const questions = calls.filter(([method, path]) => method === 'GET' && /^api\/v2\/(manager|owner)\//.test(path))
  const answers = questions.map(async ([, path]) => {
    const { status } = await ask(
      `GET ${path
        .slice(7)
        .replace(/:(date|day|month)/, day())
        .replace(/:\w+/g, '1')}`,
    )
    return status >= 500 ? path : []
  })
  expect((await Promise.all(answers)).flat()).toEqual([])
  await service.close()
})

it.each([
  ['2027-01-01 00:03', '2027-01-31'],
  ['2027-01-31 12:00', '2027-02-27'],
  ['2028-02-29 23:58', '2028-03-28'],
])('has people in the gym at %s, when a monthly membership ends on %s', (time, lastDay) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(time) })
  const gym = createGyms()[0]!
  expect(gym.clients.filter(isInGym).length).toBeGreaterThan(20)
  const monthly = { name: 'Monthly', type: 'period', credit: -1, cost: 1, expiration_days: 0 } as const
  expect(charge(gym, gym.clients[0]!, monthly).expires_at).toBe(lastDay)
})

it('gives no locker to two people at once', () => {
  const taken = new Map<string, number>()
  const passages = createGyms()[0]!.clients.flatMap(({ id, user, beeps }) =>
    beeps.filter((beep) => beep.locker_number).map((beep) => ({ ...beep, holder: id, gender: user.gender })),
  )
  expect(passages.length).toBeGreaterThan(1000)
  for (const { locker_group, gender, locker_number, holder, inout } of passages.sort(
    (one, other) => one.id - other.id,
  )) {
    const locker = `${locker_group} ${gender} ${locker_number}`
    expect(taken.get(locker), locker).toBe(inout === 'in' ? undefined : holder)
    if (inout === 'in') taken.set(locker, holder)
    else taken.delete(locker)
  }
})

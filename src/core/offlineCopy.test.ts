/*
 * Runs the loading, ageing and clearing of the offline copy against a map in place of the device's
 * database and a fake service in place of the real one. Each test opens the copy before it
 * refreshes, because opening records the gym's id and reads the stored load times into the store
 * that the freshness check looks at. The tests then judge the outcome by what the map holds, by
 * the number of requests sent or by the returned flag.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { backup } from './database'
import { openOfflineCopy, refreshOfflineCopy } from './offlineCopy'

const database = new Map<string, unknown>()

beforeEach(() => {
  database.clear()
  vi.spyOn(backup, 'get').mockImplementation(async (key) => database.get(key) as undefined)
  vi.spyOn(backup, 'set').mockImplementation(async (key, value) => void database.set(key, value))
  useRoot().myGym = { id: 1 } as Gym
})

/**
 * Client 6 is only in the full list, so the two stored lists can be told apart. One refresh of
 * this part sends both requests.
 */
const clients = {
  'GET api/v2/manager/offline-backup/clients': { data: { clients: [{ id: 5 }] } },
  'GET api/v2/manager/clients/all': { data: { clients: [{ id: 5 }, { id: 6 }] } },
}

// The load time is stored in whole minutes, so the age counts from 10:00:00 and not from 10:00:40.
// At 10:14:59 the difference is 14 and nothing is sent; at 10:15 it is 15, no longer below the
// limit, and both requests go out again: 2 + 2 = 4.
it('loads a part again after fifteen minutes', async () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 10, 0, 40) })
  const sent = fakeService(clients)
  await openOfflineCopy()
  await refreshOfflineCopy('clients')
  expect(database.get('latestClientsOfflineBackup')).toBe('05.01.2026 10:00')

  vi.setSystemTime(new Date(2026, 0, 5, 10, 14, 59))
  await refreshOfflineCopy('clients')
  expect(sent).toHaveLength(2)
  vi.setSystemTime(new Date(2026, 0, 5, 10, 15))
  await refreshOfflineCopy('clients')
  expect(sent).toHaveLength(4)
})

// The failure of the full list is turned into an empty object, so its key is not written and the
// older list stays. Both refreshes are forced, or the second would find the copy fresh and load
// nothing.
it('keeps the new holders of memberships also when the list of all clients fails', async () => {
  fakeService(clients)
  await openOfflineCopy()
  await refreshOfflineCopy('clients', true)
  const holders = { data: { clients: [{ id: 7 }] } }
  fakeService({ 'GET api/v2/manager/offline-backup/clients': holders, 'GET api/v2/manager/clients/all': 'silence' })
  await refreshOfflineCopy('clients', true)
  expect([database.get('clients'), database.get('allClients')]).toEqual([[{ id: 7 }], [{ id: 5 }, { id: 6 }]])
})

// The request for the holders fails before anything is written, so the list from the first load is
// still there.
it('keeps the older copy when a load fails', async () => {
  fakeService(clients)
  await openOfflineCopy()
  await refreshOfflineCopy('clients', true)
  fakeService({ ...clients, 'GET api/v2/manager/offline-backup/clients': { status: 503 } })
  await refreshOfflineCopy('clients', true)
  expect(database.get('clients')).toEqual([{ id: 5 }])
})

it.each([
  [403, true],
  [503, false],
])('after the status %i, nothing more can be done for now: %s', async (status, isDone) => {
  fakeService({ ...clients, 'GET api/v2/manager/offline-backup/clients': { status } })
  await openOfflineCopy()
  expect(await refreshOfflineCopy('clients')).toBe(isDone)
})

// Opening for gym 2 finds the stored id 1 and empties a fixed set of keys. The note's key isn't
// among them.
it("drops another gym's members, but not what staff wrote down", async () => {
  fakeService(clients)
  await openOfflineCopy()
  await refreshOfflineCopy('clients')
  database.set('offlineNote', 'Anna paid')

  useRoot().myGym = { id: 2 } as Gym
  await openOfflineCopy()
  expect(['clients', 'allClients', 'offlineNote'].map((key) => database.get(key))).toEqual([
    undefined,
    undefined,
    'Anna paid',
  ])
})

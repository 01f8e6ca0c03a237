/*
 * Checks which requests the store actions for the desk, lock points and lockers send, and that
 * stores drop their data when the gym changes. The first test runs a table of actions through
 * `requestOf` and compares method, path and body. The second drives the root store's gym and
 * watches two other stores.
 */
import { expect, it } from 'vitest'
import { requestOf } from '../../tests/fakeService'
import { useBeeps } from './beeps'
import { useRoot } from './index'
import { useLockPoints } from './lock-points'
import { useLockerGroups } from './locker-groups'
import { useLockers } from './lockers'
import { useMultisport } from './multisport'
import { useProducts } from './products'
import type { Gym } from './gyms'

const point = { name: 'Turnstile', inout: 'in', permissions: [], relay_milliseconds: 500 }
/**
 * Together with `permissions` in `point`, these are the four lists that `updatePermissions`
 * receives empty.
 */
const all = { ticket_unlockables: [], event_unlockables: [], reservable_unlockables: [] }
const group = { name: 'Fitness', men: '30', women: 20, default: true, hide_reserved: false }

// Each row holds the expected call, the expected body and the action. Some rows pin down
// conversions: "a/b?c#" must be escaped to stay one path segment, the module's name becomes the
// key of its number, an empty service becomes null, the reserved numbers "3" and "7" become "3,7",
// and an omitted last argument of `updateLockerNumber` gives `force: 0`.
it.each<[call: string, body: unknown, act: () => Promise<unknown>]>([
  ['POST api/v1/reader/pip/gym-uuid/04a2ff', undefined, () => useBeeps().makeBeep(['gym-uuid', '04a2ff'])],
  [
    'POST api/v1/reader/pip/gym-uuid/a%2Fb%3Fc%23/manual',
    undefined,
    () => useBeeps().makeBeep(['gym-uuid', 'a/b?c#', 'manual']),
  ],
  [
    'POST api/v2/manager/beep/process',
    { pip: 7, sauna: 1, minutes: '', asproduct: 'on' },
    () => useBeeps().processModuleSelect([7, 1, 'sauna', '', 'on']),
  ],
  [
    'POST api/v2/manager/beep/process',
    { pip: 7, solarium: 3, minutes: '10', asproduct: 'off' },
    () => useBeeps().processModuleSelect([7, 3, 'solarium', '10', 'off']),
  ],
  [
    'GET api/v2/owner/lock-points-logs/2026-12-20',
    undefined,
    () => useLockPoints().getLockPointLogs(['2026-12-20', null]),
  ],
  [
    'GET api/v2/owner/lock-points-logs/2026-12-20?filter=lock_point%3Amaster',
    undefined,
    () => useLockPoints().getLockPointLogs(['2026-12-20', 'lock_point:master']),
  ],
  [
    'POST api/v2/owner/lock-points/4/permissions',
    { ...point, ...all, default_multisport_service: null },
    () => useLockPoints().updatePermissions([4, 'Turnstile', 'in', [], [], [], [], '', 500]),
  ],
  [
    'POST api/v2/owner/locker-groups',
    { ...group, men_reserved: '3,7', women_reserved: '', allocation_type: 'every_3' },
    () => useLockerGroups().storeLockerGroup(['Fitness', '30', 20, ['3', '7'], [], true, false, 'every_3']),
  ],
  [
    'PUT api/v2/manager/lockers/number',
    { gender: 'woman', number: 12, group: 10, force: 0 },
    () => useLockers().updateLockerNumber(['woman', 12, 10]),
  ],
])('%s %j', async (call, body, act) => {
  // `toEqual` treats an undefined property like an absent one, so rows without a body match either
  // way.
  expect(await requestOf(act)).toEqual({ call, body })
})

it('forgets what was loaded for the former gym', () => {
  const multisport = useMultisport()
  const products = useProducts()
  useRoot().myGym = { id: 1 } as Gym
  Object.assign(multisport, {
    multisportServices: [{ serviceUUID: 'a', name: 'Sauna' }],
    multisportServicesLoadedAt: new Date(),
  })
  products.criticalProductsCount = 3
  // A new object with the same id is still the same gym, so reloading the gym must not empty the
  // stores.
  useRoot().myGym = { id: 1 } as Gym
  expect(multisport.multisportServices).toHaveLength(1)
  expect(products.criticalProductsCount).toBe(3)

  // Another id must reset everything. Nothing is awaited before the checks, so the old gym's
  // values must be gone by the very next read.
  useRoot().myGym = { id: 2 } as Gym
  expect(multisport.multisportServices).toEqual([])
  expect(multisport.multisportServicesLoadedAt).toBeNull()
  expect(products.criticalProductsCount).toBe(0)
})

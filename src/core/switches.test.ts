import { expect, it } from 'vitest'
import { currentLanguage } from '@/platform/texts'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import type { GymSettings } from '@/store/settings'
import { useSwitches } from './switches'

type Switches = ReturnType<typeof useSwitches>

it.each<[settings: Partial<GymSettings>, expected: Partial<Switches>]>([
  [{}, { enableWarehouse: false, enableManagerDoorUnlock: false, enableKavoroSocial: true, defaultPaymentMethods: [] }],
  [
    { warehouse: 1, events: true, lockers: 0 },
    { enableWarehouse: true, enableEvents: true, enableLockers: false },
  ],
  [
    { sauna: 1, solarium: 0 },
    { enableSauna: true, enableSolarium: false },
  ],
  [{ kavoro_social_disabled: 1 }, { enableKavoroSocial: false }],
  [{ lock_points: 1, enable_manager_door_unlock: 1 }, { enableManagerDoorUnlock: true }],
  [{ door_access: 1, lock_points: 1, enable_manager_door_unlock: 0 }, { enableManagerDoorUnlock: false }],
  [{ default_payment_methods: '["cash"]' }, { defaultPaymentMethods: ['cash'] }],
  [
    { default_payment_methods: 'cash', show_print_receipt_payment_methods: '{}' },
    { defaultPaymentMethods: [], printReceiptPaymentMethods: [] },
  ],
])('reads %j', (settings, expected) => {
  const switches = useSwitches()
  useRoot().gymSettings = settings
  expect(switches).toMatchObject(expected)
})

it('takes the payment gateway and the country from the gym itself', () => {
  const switches = useSwitches()
  expect(switches).toMatchObject({ enableStripePayments: false, isFranchiseGym: false, isCzechoSlovak: false })
  useRoot().myGym = { enable_stripe_payments: 1, franchise_id: 3, locale: 'sk' } as Gym
  expect(switches).toMatchObject({ enableStripePayments: true, isFranchiseGym: true, isCzechoSlovak: false })
  currentLanguage.value = 'cs'
  expect(switches.isCzechoSlovak).toBe(true)
})

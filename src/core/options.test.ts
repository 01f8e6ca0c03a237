/*
 * Checks which choices the option lists offer, depending on the account's type, its permissions,
 * the gym's settings and the language. The tests sign somebody in through the session, set the
 * gym's settings and read the store's computed lists, which follow both. Mostly the values are
 * compared, as the titles change with the language.
 */
import { expect, it } from 'vitest'
import { currentLanguage, loadTexts, t } from '@/platform/texts'
import { useRoot } from '@/store'
import type { AccountType, User } from '@/store/users'
import { useOptions, type Option } from './options'
import { useSession } from './session'

const values = (options: Option<unknown>[]) => options.map(({ value }) => value)
const signIn = (type: AccountType, permissions: string[] = []) =>
  useSession().setUser({ id: 1, account: { id: 10, type, connectable: { permissions } } } as User)

/**
 * In the order of the full list, since the comparisons below are strict about order.
 * 'internal_evidence' is missing because it depends on a permission.
 */
const everyMethod = ['cash', 'card_payment', 'bank_transfer', 'voucher'].concat([
  'voucher_sodexo',
  'voucher_edenred',
  'voucher_benefit',
])

// The gym's choice arrives as JSON text. It only filters the full list, so card before cash still
// gives cash first. An empty choice counts as none and offers everything, while one unknown method
// leaves nothing. Operators don't get 'internal_evidence' without the permission, as they aren't
// owners in that test.
it.each<[AccountType, chosen: string | undefined, offered: string[]]>([
  ['owner', undefined, [...everyMethod, 'internal_evidence']],
  ['manager', '[]', everyMethod],
  ['admin', '[]', everyMethod],
  ['owner', '["card_payment","cash"]', ['cash', 'card_payment']],
  ['owner', '["barter"]', []],
])('offers %s the payment methods of the gym that chose %s', (type, chosen, offered) => {
  signIn(type)
  useRoot().gymSettings = { default_payment_methods: chosen }
  const options = useOptions()
  expect(values(options.paymentMethods)).toEqual(offered)
  expect(values(options.paymentMethodsWithNull)).toEqual([null, ...offered])
  expect(values(options.allPaymentMethods)).toEqual(['credit_transaction', 'stripe', 'comgate', ...offered])
})

// An operator may record a sale without evidence even with no permissions, because this list also
// asks `isOwner`. The warehouse adds its entry to the first list only.
it.each<[AccountType, permissions: string[], warehouse: number, offered: unknown[]]>([
  ['manager', [], 0, [null]],
  ['manager', ['can_no_sale_evidence'], 1, [null, 'no_sale_evidence', 'add_to_receipt']],
  ['admin', [], 0, [null, 'no_sale_evidence']],
])('offers %s with %j and the warehouse at %i the ways to record a sale', (type, permissions, warehouse, offered) => {
  signIn(type, permissions)
  useRoot().gymSettings = { warehouse }
  const options = useOptions()
  expect(values(options.globalTicketSaleEvidenceTypes)).toEqual(offered)
  expect(values(options.globalTicketSaleEvidenceCustomTicketTypes)).not.toContain('add_to_receipt')
})

// Nine are the own range, the two short ranges and six longer ones. The store is created before
// anybody signs in, so the lists must follow each later sign-in.
it('keeps older sales from those without full access to statistics', () => {
  const options = useOptions()
  signIn('manager')
  expect(values(options.datePrettyfierSalesItems)).toEqual(['today', 'yesterday'])
  signIn('manager', ['stats_full_access'])
  expect(values(options.datePrettyfierSalesItems)).toHaveLength(9)
})

// The list read before the switch keeps its old titles; reading it again gives a new one with the
// same values.
it('speaks the language of the screen', async () => {
  await loadTexts('sk')
  const options = useOptions()
  const english = options.movementTypes
  currentLanguage.value = 'sk'
  expect(values(options.movementTypes)).toEqual(values(english))
  expect(options.movementTypes[0]!.title).toBe(t('deposit'))
})

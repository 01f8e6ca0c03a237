/*
 * Gives `holdersOf` an answer of the service with one entry in one of its four lists, and checks
 * the holder made of it: a visitor, a client's account, a locker or a special card. A holder's own
 * id and what `closes` names can differ: the client's account has the id 5, but its receipt 77 is
 * what gets closed. Without anything to close, `closes` is undefined.
 */
import { expect, it } from 'vitest'
import type { OpenReceipts } from '@/store/receipts'
import { holdersOf } from './holders'

/**
 * The name and the card number together give the shown name, "Eva 0042".
 */
const eva = { id: 5, user: { name: 'Eva', email: 'eva@mail.example' }, card_number: '0042' }
/**
 * Only their number is checked, so empty objects will do.
 */
const items = [{}, {}]
/**
 * A visit without items gives null instead of this time, whereas an account that has a receipt
 * gives the time even when it is empty.
 */
const at = '2026-12-23 10:00:00'

it.each<[string, object, object]>([
  [
    'somebody inside without a check-in',
    { in_gym: [{ ...eva, pips: [] }] },
    { name: 'Eva 0042', items: 0, updatedAt: undefined },
  ],
  [
    'a new visit',
    { in_gym: [{ ...eva, pips: [{ updated_at: at, data: {} }] }] },
    { updatedAt: null, closes: undefined },
  ],
  [
    'a visit that has no items yet, not even an empty list',
    { in_gym: [{ ...eva, pips: [{ updated_at: at, data: null }] }] },
    { items: 0, updatedAt: null, closes: undefined },
  ],
  [
    'a visit with items',
    { in_gym: [{ ...eva, pips: [{ updated_at: at, data: { products: items } }] }] },
    { type: 'beep', items: 2, updatedAt: at, closes: { id: 5, type: 'client' } },
  ],
  [
    "a client's account",
    { receipts: [{ ...eva, receipt: { id: 77, updated_at: at, products: items } }] },
    { type: 'receipt', id: 5, items: 2, closes: { id: 77, type: 'receipt' } },
  ],
  [
    "a client's account that has no items yet, not even an empty list",
    { receipts: [{ ...eva, receipt: { id: 77, updated_at: at, products: null } }] },
    { items: 0, updatedAt: at, closes: { id: 77, type: 'receipt' } },
  ],
  [
    'an account that was just opened, of a deleted person',
    { receipts: [{ id: 5, user: null, card_number: null, receipt: null }] },
    { name: '', shortName: null, items: 0, updatedAt: null, closes: undefined },
  ],
  [
    "a locker's account, which is closed with the locker",
    {
      locker_receipts: [
        { id: 8, products: [], updated_at: at, locker: { number: 12, gender: 'woman', locker_group: { name: 'Spa' } } },
      ],
    },
    { type: 'receipt_locker', id: 8, name: '12 (Woman)', note: 'Spa', closes: undefined },
  ],
  [
    'the account of a deleted locker',
    { locker_receipts: [{ id: 8, products: [], updated_at: at, locker: null }] },
    { type: 'receipt_locker', id: 8, name: '-' },
  ],
  [
    "a card's account",
    { special_card_receipts: [{ id: 9, products: items, special_card_entry: { special_card: { name: 'Guest' } } }] },
    { type: 'receipt_special_card', name: 'Guest', updatedAt: undefined, closes: { id: 9, type: 'receipt' } },
  ],
])('shows %s', (_, answer, holder) => {
  // The row's answer replaces one of these lists. The others stay empty, so flattening all groups
  // leaves the one holder to check.
  const none = { in_gym: [], receipts: [], locker_receipts: [], special_card_receipts: [] }
  const [shown] = Object.values(holdersOf({ ...none, ...answer } as OpenReceipts)).flat()
  // `toMatchObject` wants an expected key to be present even when its value is undefined. The two
  // defaults provide it for a holder that lacks the field, and they come first so that the
  // holder's own values win.
  expect({ updatedAt: undefined, closes: undefined, ...shown }).toMatchObject(holder)
})

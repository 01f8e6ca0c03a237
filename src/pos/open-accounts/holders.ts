import { t } from '@/platform/texts'
import type { OpenReceipts, ReceiptType } from '@/store/receipts'
import type { Payable } from '../sale-dialog/account'

/** Who has an account: a client, a locker or a special card. */
export interface Holder {
  type: Exclude<ReceiptType, null | 'client'>
  /** The id that the sale dialog needs: the client's id, or for a locker or a card the id of its account. */
  id: number
  name: string
  /** The name without the card's number. */
  shortName: string | null
  note?: string | null
  items: number
  /** `null`: no products were put on the account yet. `undefined`: unknown. */
  updatedAt?: string | null
  /**
   * What is closed when it is paid: the open account, or what the client has taken during a visit. If it is missing,
   * the account can't be paid here.
   */
  closes?: Payable
}

interface Client {
  id: number
  user: { name: string; email: string | null } | null
  card_number: string | null
}
const person = ({ id, user, card_number }: Client) => ({
  id,
  name: [user?.name, card_number].filter(Boolean).join(' '),
  shortName: user?.name ?? null,
  note: user?.email,
})

const countOf = (account: { products?: unknown[] | null } | null | undefined) => account?.products?.length ?? 0

/** Turns the four kinds of accounts that the service sends into the same kind of row. */
export const holdersOf = (open: OpenReceipts): Record<'inGym' | 'clients' | 'lockers' | 'cards', Holder[]> => ({
  inGym: open.in_gym.map((client) => {
    const visit = client.pips[0]
    const items = countOf(visit?.data)
    return {
      ...person(client),
      type: 'beep',
      items,
      updatedAt: visit && (visit.data?.products ? visit.updated_at : null),
      closes: items ? { id: client.id, type: 'client' } : undefined,
    }
  }),
  clients: open.receipts.map(({ receipt, ...client }) => ({
    ...person(client),
    type: 'receipt',
    items: countOf(receipt),
    updatedAt: receipt?.updated_at ?? null,
    closes: receipt ? { id: receipt.id, type: 'receipt', clientId: client.id } : undefined,
  })),
  lockers: open.locker_receipts.map(({ id, locker, updated_at, ...account }) => ({
    id,
    type: 'receipt_locker',
    name: locker ? `${locker.number} (${t(`genders.${locker.gender}`)})` : '-',
    shortName: null,
    note: locker?.locker_group?.name,
    items: countOf(account),
    updatedAt: updated_at,
  })),
  cards: open.special_card_receipts.map(({ id, special_card_entry, ...account }) => ({
    id,
    type: 'receipt_special_card',
    name: special_card_entry?.special_card?.name ?? '-',
    shortName: special_card_entry?.special_card?.name ?? null,
    items: countOf(account),
    closes: { id, type: 'receipt' },
  })),
})

import type { TextKey } from '@/platform/texts'
import type { SpecialCardAction } from '@/store/special-cards'

/** What the service does when a card of the gym is read. */
export const functions: Record<SpecialCardAction, TextKey> = {
  'pip:man': 'beep_men',
  'pip:woman': 'beep_women',
  'lock_point:master': 'gym_entry_master_card',
  'lock_point:entry': 'gym_entry_access_card',
}

/** How staff settle an entry with such a card. */
export const entryOptions = {
  products_or_multisport: 'items_choose_or_multisport',
  products_only: 'only_items',
  multisport_only: 'only_multisport',
  open: 'always_allowed',
} satisfies Record<string, TextKey>

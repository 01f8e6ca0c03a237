/*
 * Decides how an entry of the timeline looks: which component draws its details, and which icon
 * and colour go with it. A table keyed by the entry's action holds the three values, and a lookup
 * function reads it and adjusts the result to the entry's data. An action that isn't in the table
 * gets a grey entry without component and icon, so whoever draws it must cope with both being
 * undefined.
 */
import type { Component } from 'vue'
import type { ClientActivity } from '@/store/client-activities'
import ArrearActivity from './ArrearActivity.vue'
import BeepActivity from './BeepActivity.vue'
import CardChangeActivity from './CardChangeActivity.vue'
import EventSignoutActivity from './EventSignoutActivity.vue'
import EventSignupActivity from './EventSignupActivity.vue'
import LockerChangeActivity from './LockerChangeActivity.vue'
import OnlinePaymentCreateActivity from './OnlinePaymentCreateActivity.vue'
import OnlinePaymentRefundActivity from './OnlinePaymentRefundActivity.vue'
import ProductsActivity from './ProductsActivity.vue'
import ReservationCancelActivity from './ReservationCancelActivity.vue'
import ReservationCreateActivity from './ReservationCreateActivity.vue'
import TicketActivatedActivity from './TicketActivatedActivity.vue'
import TicketChangeActivity from './TicketChangeActivity.vue'
import TicketChargeActivity from './TicketChargeActivity.vue'
import TicketExpiredActivity from './TicketExpiredActivity.vue'
import TicketMovedActivity from './TicketMovedActivity.vue'
import TicketPausedActivity from './TicketPausedActivity.vue'
import TicketRemovedActivity from './TicketRemovedActivity.vue'
import TicketSharedActivity from './TicketSharedActivity.vue'

/**
 * The order matters, since `kindOf` takes the three apart by position.
 */
type Kind = [component: Component, icon: string, color: string]

/**
 * The `Record` type makes the type check fail when an action of `ClientActivity` has no row here.
 * Two actions may share a component, as creating and changing a reservation do, and then differ in
 * icon and colour.
 */
const kinds: Record<ClientActivity['action'], Kind> = {
  pip: [BeepActivity, 'mdi-rss', 'red'],
  'ticket:charge': [TicketChargeActivity, 'mdi-cards', 'green'],
  'ticket:change': [TicketChangeActivity, 'mdi-cards', 'grey'],
  'ticket:expired': [TicketExpiredActivity, 'mdi-calendar-clock-outline', 'red'],
  'ticket:paused': [TicketPausedActivity, 'mdi-pause', 'orange'],
  'ticket:activated': [TicketActivatedActivity, 'mdi-play', 'green'],
  'ticket:moved': [TicketMovedActivity, 'mdi-account-reactivate', 'primary-lighten-1'],
  'ticket:shared': [TicketSharedActivity, 'mdi-share-variant', 'orange'],
  'ticket:removed': [TicketRemovedActivity, 'mdi-delete-forever', 'red'],
  'card:change': [CardChangeActivity, 'mdi-credit-card-refresh', 'grey'],
  arrear: [ArrearActivity, 'mdi-cash-lock', 'grey'],
  'event:signup': [EventSignupActivity, 'mdi-calendar-check', 'green'],
  'event:signout': [EventSignoutActivity, 'mdi-calendar-alert', 'red'],
  'locker:change': [LockerChangeActivity, 'mdi-lock-reset', 'grey'],
  products: [ProductsActivity, 'mdi-cart', 'grey'],
  'reservation:create': [ReservationCreateActivity, 'mdi-playlist-check', 'green'],
  'reservation:change': [ReservationCreateActivity, 'mdi-playlist-edit', 'orange'],
  'reservation:cancel': [ReservationCancelActivity, 'mdi-playlist-remove', 'red'],
  'online_payment:create': [OnlinePaymentCreateActivity, 'mdi-cash-check', 'grey'],
  'online_payment:refund': [OnlinePaymentRefundActivity, 'mdi-cash-refund', 'grey'],
}

/** How an entry is shown. A kind that came with a newer service has neither icon nor details. */
export function kindOf({ action, data }: ClientActivity) {
  // The service may send an action the types don't know. The `Partial` cast lets TypeScript see
  // that the lookup can miss, and the empty array then leaves `component` and `icon` undefined and
  // the colour grey, as for "sauna:visit".
  const [component, icon, color = 'grey'] = (kinds as Partial<typeof kinds>)[action] ?? []
  // A `pip` entry is red by the table and turns green once paid. Other kinds keep their colour, so
  // a paid `arrear` stays grey.
  return { component, icon, color: action === 'pip' && data.paid ? 'green' : color }
}

import mitt from 'mitt'
import { onBeforeUnmount, onMounted, ref } from 'vue'
import type { EventCalendar } from '@/store/event-calendars'
import type { EventTemplate, GymEvent } from '@/store/events'
import type { WordlinePayment } from '@/store/orders'
import type { PrintedReceipt } from '@/store/receipts'
import type { TicketTemplate } from '@/store/tickets'

/** The service's refusal: field names with their messages; or a list of one-message lists. */
export type MessageLists = string[][] | Record<string, string[]>

/** A push of the service. `type` is a class path, whose last segment names the kind. */
export interface SocketNotification {
  type: string
  [field: string]: unknown
}

/** One message of the snackbar. */
export interface Snack {
  color: string
  icon: string
  text: string
  errors?: MessageLists
  vertical?: boolean
  persistent?: boolean
  /** A newer message takes the place of those that weigh no more, and stands below the others. */
  weight: number
}

/** Every event of the application with what it carries. */
export type Events = {
  /** Everything that is shown reloads. */
  initItems: void
  /** Fetches the signed-in user again; true leads to getting started afterwards. */
  fetchLoggedUser: boolean | void
  logoutFromApplication: void
  showLogoutDialog: void

  notifyItemCreated: void
  notifyItemEdited: void
  notifyItemRemoved: void
  notifyActionSuccess: MessageLists | void
  notifyActionError: MessageLists | void
  notifyActionWarning: MessageLists
  notifyActionDefault: string
  notifyBeepPerformed: [text: string, color: string]
  notifyBeepRequested: [text: string]
  makesnack: Snack

  // ---- The frame ----
  showNavigationDrawer: void
  showSearchBottomSheet: void
  showGlobalHelp: boolean
  showCheckInDialog: void
  showSwitchAccountDialog: void
  showChangeStaffAccountDialog: void
  showOrderCardsDialog: void
  setBiometricAuth: void
  /** The navigation's counters. */
  getSidebarInfo: void
  getProductsList: void
  getAssignableCategories: void
  makeManualOfflineBackup: void
  reloadOfflineBackups: void
  /** What was written down in an outage has changed. */
  refreshOfflineActions: void
  refreshOfflineNote: void
  /** Somebody tried what needs the network. */
  blinkOffline: void
  startNfcScanSession: void

  // ---- Dialogs that many screens open ----
  registerUpdateClient: [client: { id: number } | null, cardUuid: string | null]
  manualBeepClient: [clientId: number, clientName: string, inout: 'in' | 'out']
  showGlobalProducts: [
    type: string | null,
    clientId?: number | null,
    clientName?: string | null,
    connectType?: string,
    connectId?: number | null,
    defaultProducts?: object[],
  ]
  showTicketSelect: [beepId: number, clientId: number, clientName: string]
  showModuleSelect: [beepId: number, clientId: number, clientName: string, kind: 'sauna' | 'solarium']
  showBeepDialog: number
  showLockerChangeMenu: [
    clientId: number,
    clientName: string,
    lockerGroupId: number,
    gender: 'man' | 'woman',
    lockerNumber: number,
    activator: string,
  ]
  prepareWordlineReceiptPrint: Pick<WordlinePayment, 'id' | 'created_at' | 'print_data'>
  prepareReceiptPrint: [receipt: PrintedReceipt, type: 'order' | 'sale']
  showCashRegisterDrawerConnect: void
  prepareForMessageSend: [
    event: GymEvent | null,
    recipients: string,
    clientIds?: number[],
    title?: string,
    text?: string,
  ]
  showEntrySpecialCardBottomSelect: [specialCardId: number]
  showDotypayPaymentStatus: [amount: number, paymentId: number]
  hideDotypayPaymentStatus: [amount: number, paymentId: number, resultCode: number]
  showWordlinePaymentStatus: [amount: number, paymentId: number, status: string]
  hideWordlinePaymentStatus: [amount: number, paymentId: number, status: string]
  showDotyposPrintApprovalStatus: [paymentId: number, amount: number]

  // ---- The check-ins ----
  /** By the desk's scanner, and nothing else awaits it. */
  cardScanned: string
  fireConfetti: void
  /** Empties every timeline. */
  'livepip:clear': void

  // ---- The page of a client ----
  reloadClient: void
  getClientActivities: void
  getClientArrears: void
  getClientDiscounts: void
  getClientNotes: void

  // ---- What a page's head asks of its lists ----
  createNewDoorAccessLock: void
  reorderItems:
    | [kind: 'tickets', items: TicketTemplate[]]
    | [kind: 'events', items: EventTemplate[]]
    | [kind: 'event_calendars', items: EventCalendar[]]

  // ---- The calendar of classes ----
  reloadEvents: void
  /** Who is signed in to the event whose sheet is open. */
  reloadEventParticipants: void
  /** An hour and a minute of two digits, for an event that begins then. */
  showCreateEventBottomSheet: [date: string, hour?: string, minute?: string]
  updateCreateEventCourses: [event: GymEvent]
  /** Where somebody pressed into the week of a template's repeaters, "HH:mm" and 0 for Sunday. */
  updateRepeaterTimeAndDay: [time: string, weekday: number]

  // ---- What has changed elsewhere ----
  reloadEventTemplates: void
  /** What can be booked, with its texts. */
  reloadReservables: void
  reloadCommunication: void
  reloadOpenReceipts: void
  /** The records of sales. */
  reloadOrdersSales: void
  /** The latest payments on card terminals. */
  reloadLatestPayments: void
  /** Which card terminals the gym has. */
  getDotypayTerminals: void
  /** How the gym's card terminal is. */
  diagnoseConnectedTerminal: void
  /** The check-ins of the dashboard. */
  getDashboardInfo: void
  reloadLockers: void
  /** Who is in the gym now. */
  getInGymClients: void
  'beeprequests:clear': void
  reloadMembershipPayments: void
  openConnectedCashDrawer: void

  [push: `notification:${string}`]: SocketNotification
}

export const bus = mitt<Events>()

/**
 * The dialogs load right behind the first screen. One that is asked for before it is there opens as soon as it has come.
 */
const OPENS_DIALOG = new RegExp(
  `^(show|(${[
    'hide(Dotypay|Wordline)PaymentStatus',
    'registerUpdateClient',
    'manualBeepClient',
    'cardScanned',
    'prepareForMessageSend',
    'prepare(Wordline)?ReceiptPrint',
    'reorderItems',
    'updateCreateEventCourses',
  ].join('|')})$)`,
)
const PATIENCE = 10_000
/** What was asked of them since, the newest of each. */
export const early = new Map<keyof Events, { payload: unknown }>()
/** Rises whenever somebody wants a dialog that isn't there. */
export const missedDialogs = ref(0)
bus.on('*', (event, payload) => {
  if (!OPENS_DIALOG.test(event) || bus.all.get(event)?.length) return
  const asked = { payload }
  early.set(event, asked)
  missedDialogs.value++
  setTimeout(() => early.get(event) === asked && early.delete(event), PATIENCE)
})

/** Subscribes while the calling component is mounted. */
export function useBus<Event extends keyof Events>(event: Event, handler: (payload: Events[Event]) => void) {
  onMounted(() => {
    bus.on(event, handler)
    const asked = early.get(event)
    early.delete(event)
    if (asked) handler(asked.payload as Events[Event])
  })
  onBeforeUnmount(() => bus.off(event, handler))
}

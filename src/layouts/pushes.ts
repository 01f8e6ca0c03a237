/*
 * Turns a push from the service into what the staff see and hear: events on the bus, a sound and a
 * desktop notice. A table maps the kind of push to its handler, and a kind without an entry is
 * ignored. Handlers keep no state of their own; they read the switches when a push arrives.
 */
import { statusToColor } from '@/core/beeps'
import { useGymTime } from '@/core/gymTime'
import { useSwitches } from '@/core/switches'
import { playBeep } from '@/core/utilities'
import { bus, type Events, type SocketNotification } from '@/platform/bus'
import { t } from '@/platform/texts'

interface CheckIn extends SocketNotification {
  created_at: string
  user: { name: string }
  inout: 'in' | 'out'
  status: string
  flags?: string[]
  /**
   * Null or missing means that the products were not sent along, whereas an empty array is a
   * complete answer.
   */
  products?: object[] | null
  locker_group_name?: string
  locker_number?: number
  show_small_notification?: boolean
}

/** Shows a notice of the operating system. It is seen even while another window covers the client. */
async function announce(title: string, body: string) {
  if (!('Notification' in window)) return console.warn('This browser does not support desktop notification')
  // Asks for permission only while the person has not decided yet. The callers don't wait for
  // this, so an open permission question delays the notice but not the sound or the bus events.
  const isAllowed =
    Notification.permission === 'default' ? await Notification.requestPermission() : Notification.permission
  if (isAllowed !== 'granted') return
  const notice = new Notification(title, { body })
  notice.onclick = (event) => {
    event.preventDefault()
    window.open('/', '_parent')
    notice.close()
  }
}

/** "Anna Check-in: Men(12)" */
export function checkInText({ user, inout, locker_group_name, locker_number }: CheckIn): string {
  // A number is shown only along with its group: "Men" and 12 give ": Men(12)", "Men" alone gives
  // ": Men", and 12 without a group gives nothing.
  const locker = locker_group_name ? `: ${locker_group_name}${locker_number ? `(${locker_number})` : ''}` : ''
  return `${user.name} ${t(`beep_inouts.${inout}`)}${locker}`
}

function announceCheckIn(push: CheckIn) {
  // Stops everything below, not just the desktop notice: a push without this flag makes no sound,
  // sends no event and opens no drawer.
  if (!push.show_small_notification) return
  useGymTime().learn(push)
  const { beepNotificationSettings, enableHandleNonTicketReceipts } = useSwitches()
  const text = checkInText(push)
  const hasProducts = push.flags?.includes('products') ?? false

  if (
    beepNotificationSettings === 'always' ||
    (beepNotificationSettings === 'inactive_membership' && push.status === 'notActive')
  )
    playBeep()
  // The loose comparison catches both null and undefined, but not an empty array.
  if (hasProducts && push.products == null) bus.emit('getSidebarInfo')
  bus.emit('notifyBeepPerformed', [text, statusToColor(push.status)])
  announce(push.user.name, text)
  // The drawer opens only on a check-out with the products flag, and only while the switch for
  // non-ticket receipts is off.
  if (!enableHandleNonTicketReceipts && push.inout === 'out' && hasProducts) bus.emit('openConnectedCashDrawer')
}

/* eslint-disable @typescript-eslint/no-explicit-any -- each kind of push has its own fields */
const handlers: Record<string, (push: any) => void> = {
  PipNotification: announceCheckIn,

  BeepRequestNotification({ action, beep_request }) {
    if (action !== 'add') return // the client has withdrawn the request
    useGymTime().learn(beep_request)
    const text = `${t('new_beep_request')} ${beep_request.requestable.user.name}`
    playBeep()
    announce(t('new_beep_request'), text)
    bus.emit('notifyBeepRequested', [text])
  },

  SpecialCardNotification({ special_card }) {
    // A push without a card, or with any other action such as "pip:man", falls through to
    // reloading the lockers.
    if (special_card?.id && special_card.action === 'lock_point:entry')
      bus.emit('showEntrySpecialCardBottomSelect', [special_card.id])
    else bus.emit('reloadLockers')
  },

  DotypayPaymentStatusNotification({ payment_type, amount, payment_id, result_code }) {
    // Other payment types, for example "payment_failed", send no event.
    if (payment_type === 'payment_initialized') bus.emit('showDotypayPaymentStatus', [amount, payment_id])
    if (payment_type === 'payment_finished') bus.emit('hideDotypayPaymentStatus', [amount, payment_id, result_code])
  },

  WordlineTerminalStatusNotification({ show, amount, wordline_payment_id, status }) {
    // Showing and hiding take the same three values in the same order, so one tuple serves both
    // events.
    const state: Events['showWordlinePaymentStatus'] = [amount, wordline_payment_id, status]
    bus.emit(show ? 'showWordlinePaymentStatus' : 'hideWordlinePaymentStatus', state)
  },

  ReceiptHandleNotification({ handling_id, handling_name, connect_type }) {
    bus.emit('showGlobalProducts', [null, handling_id, handling_name, connect_type])
  },

  NoTicketsNotification({ client_name }) {
    announce(client_name, t('client_does_not_have_charged_ticket'))
    playBeep()
  },

  CardNotification({ new: isNew, no_redirect, uuid }) {
    // The flag may come as text: "1" parses to 1 and suppresses the event, while a missing value
    // parses to NaN, which differs from 1 and lets the event through.
    if (isNew && Number.parseInt(no_redirect, 10) !== 1) bus.emit('registerUpdateClient', [null, uuid])
  },
}
/* eslint-enable */

/** What the staff frame itself does with a push, after the screens have heard of it. */
export const handlePush = (push: SocketNotification, kind: string) => handlers[kind]?.(push)

import mitt from 'mitt'
import { onBeforeUnmount, onMounted } from 'vue'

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
  textColor?: string
  persistent?: boolean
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

  [push: `notification:${string}`]: SocketNotification
}

export const bus = mitt<Events>()

/** Subscribes while the calling component is mounted. */
export function useBus<Event extends keyof Events>(event: Event, handler: (payload: Events[Event]) => void) {
  onMounted(() => bus.on(event, handler))
  onBeforeUnmount(() => bus.off(event, handler))
}

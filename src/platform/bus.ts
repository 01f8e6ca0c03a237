import mitt from 'mitt'
import { onBeforeUnmount, onMounted, shallowReactive } from 'vue'

/** The service's refusal: field names with their messages; or a list of one-message lists. */
export type MessageLists = string[][] | Record<string, string[]>

/** A push of the service. `type` is a class path, whose last segment names the kind. */
export interface SocketNotification {
  type: string
  [field: string]: unknown
}

/** Every event with its payload. Here are the common ones; each `area.ts` adds those that the area listens to. */
export interface Events {
  /** Everything that is shown reloads. */
  initItems: void
  /** Fetches the signed-in user again; true opens the page "Getting started" afterwards. */
  fetchLoggedUser: boolean | void
  logoutFromApplication: void
  notifyItemCreated: void
  notifyItemEdited: void
  notifyItemRemoved: void
  notifyActionSuccess: MessageLists | void
  notifyActionError: MessageLists | void
  /** A second try has gone well: the notice about this error can go. */
  overcome: unknown
  notifyActionWarning: MessageLists
  notifyActionDefault: string
  notifyBeepPerformed: [text: string, color: string]
  notifyBeepRequested: [text: string]

  /** What a push has said that never came. It is treated like one. */
  lostPush: SocketNotification

  [push: `notification:${string}`]: SocketNotification
}

export const bus = mitt<{ [Event in keyof Events]: Events[Event] }>()

/** The events that open a dialog. Its script may not be there yet; the dialog then opens as soon as it is. */
const openings = new Set<keyof Events>()
export const awaitDialog = (events: (keyof Events)[]) => events.forEach((event) => openings.add(event))
const PATIENCE = 10_000
/** The last event for each dialog whose script isn't there yet. */
export const early = shallowReactive(new Map<keyof Events, { payload: unknown }>())
bus.on('*', (event, payload) => {
  if (!openings.has(event) || bus.all.get(event)?.length) return
  const asked = { payload }
  early.set(event, asked)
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

import { bus, type Events, type MessageLists } from '@/platform/bus'

const notices = {
  created: 'notifyItemCreated',
  edited: 'notifyItemEdited',
  removed: 'notifyItemRemoved',
  done: 'notifyActionSuccess',
} as const

export type Change = keyof typeof notices

/** Events without payload, by which an area reloads. */
export type Reload = { [Event in keyof Events]: void extends Events[Event] ? Event : never }[keyof Events]

/** For when anything on the screen may be out of date. */
export function reloadEverything() {
  bus.emit('initItems')
  bus.emit('getSidebarInfo')
}

/**
 * Call it after a change: lists load their records again, and the person reads that it went well. Everything loads
 * again, unless the area has a `reload` event of its own. With `done`, the service's own messages can be shown.
 */
export function tellChange(change: Change, reload: Reload = 'initItems', messages?: MessageLists) {
  bus.emit(reload)
  bus.emit(notices[change], change === 'done' ? messages : undefined)
}

import { bus, type Events, type MessageLists } from './bus'

const notices = {
  created: 'notifyItemCreated',
  edited: 'notifyItemEdited',
  removed: 'notifyItemRemoved',
  done: 'notifyActionSuccess',
} as const

export type Change = keyof typeof notices

/** Events without payload, by which an area reloads. */
export type Reload = { [Event in keyof Events]: void extends Events[Event] ? Event : never }[keyof Events]

/** Nothing that is shown can be relied on any more. */
export function reloadEverything() {
  bus.emit('initItems')
  bus.emit('getSidebarInfo')
}

/**
 * After a change: what shows the records loads them anew, and the person is told. Everything reloads unless the area
 * has an event of its own; `done` can hand over the service's messages.
 */
export function tellChange(change: Change, reload: Reload = 'initItems', messages?: MessageLists) {
  bus.emit(reload)
  bus.emit(notices[change], change === 'done' ? messages : undefined)
}

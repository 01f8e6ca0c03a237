import dayjs from 'dayjs'
import { bus } from '@/core/bus'
import { backup } from '@/core/database'
import type { TextKey } from '@/core/texts'
import { randomString } from '@/core/utilities'

/** What staff could not enter during an outage. It waits on the device until somebody carries it out by hand. */
export interface OfflineAction {
  uuid: string
  type: 'attendance' | 'ticket_charge'
  client_id: number
  client_name: string
  note?: string | null
  /** "DD.MM.YYYY HH:mm" */
  created_at?: string
}

export const actionTypes = [
  { type: 'attendance', icon: 'mdi-rss-off', text: 'log_offline_attendance' },
  { type: 'ticket_charge', icon: 'mdi-cards-playing', text: 'log_offline_membership_charge' },
] as const satisfies { type: OfflineAction['type']; icon: string; text: TextKey }[]

const ACTIONS = 'offlineActions'
const NOTE = 'offlineNote'

type Change = 'refreshOfflineActions' | 'refreshOfflineNote'

/** The dashboard and the offline copy may be open in two windows. */
const otherWindows = new BroadcastChannel('kavoroOfflineChanges')
otherWindows.onmessage = ({ data }: MessageEvent<Change>) => bus.emit(data)

function tell(event: Change) {
  bus.emit(event)
  otherWindows.postMessage(event)
}

export const getActions = async () => (await backup.get<OfflineAction[]>(ACTIONS)) ?? []
export const getNote = async () => (await backup.get<string | null>(NOTE)) ?? ''

async function changeActions(change: (actions: OfflineAction[]) => OfflineAction[]) {
  await backup.change<OfflineAction[]>(ACTIONS, (stored) => change(stored ?? []))
  tell('refreshOfflineActions')
}

export const addAction = (action: Pick<OfflineAction, 'type' | 'client_id' | 'client_name' | 'note'>) =>
  changeActions((actions) => [
    ...actions,
    { uuid: randomString(30), ...action, created_at: dayjs().format('DD.MM.YYYY HH:mm') },
  ])

export const removeAction = ({ uuid }: OfflineAction) =>
  changeActions((actions) => actions.filter((action) => action.uuid !== uuid))

export async function saveNote(note: string | null) {
  await backup.set(NOTE, note)
  tell('refreshOfflineNote')
}

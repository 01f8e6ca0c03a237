import dayjs from 'dayjs'
import { backup } from '@/core/database'
import { randomString } from '@/core/utilities'
import { bus } from '@/platform/bus'
import type { TextKey } from '@/platform/texts'
import { useRoot } from '@/store'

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

/** The first gym that this device was used for. Its changes are stored under keys without an id. */
let firstGym: number | undefined

/** Each gym has changes of its own, so that nobody who switches to another gym sees or changes them there. */
async function keyOf(key: typeof ACTIONS | typeof NOTE) {
  const gym = useRoot().myGym?.id ?? (await backup.get<number>('gymId')) // in an outage, the gym of the device's copy
  if (firstGym === undefined && gym !== undefined) {
    await backup.change<number>('offlineChangesGym', (stored) => stored ?? gym)
    firstGym = await backup.get('offlineChangesGym')
  }
  return gym === firstGym ? key : `${key}-${gym}`
}

export const getActions = async () => (await backup.get<OfflineAction[]>(await keyOf(ACTIONS))) ?? []
export const getNote = async () => (await backup.get<string | null>(await keyOf(NOTE))) ?? ''

async function changeActions(change: (actions: OfflineAction[]) => OfflineAction[]) {
  await backup.change<OfflineAction[]>(await keyOf(ACTIONS), (stored) => change(stored ?? []))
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
  await backup.set(await keyOf(NOTE), note)
  tell('refreshOfflineNote')
}

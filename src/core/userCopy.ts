import type { User } from '@/store/users'
import { backup } from './database'
import { storage } from './storage'

/** The device's copy of the signed-in user bridges an outage. It counts only within the session that stored it. */
export async function storeCopy(user: User) {
  const session = storage.getLocal<number>('session') ?? Date.now()
  storage.setLocal('session', session)
  await backup.setAll({ authUser: user, authUserSession: session }) // the session vouches for the copy
}

export async function readCopy(): Promise<User | undefined> {
  const session = storage.getLocal('session')
  if (session && (await backup.get('authUserSession')) === session) return backup.get<User>('authUser')
}

export const forgetCopy = () => storage.setLocal('session', null)

import { storage } from '@/platform/storage'
import type { User } from '@/store/users'
import { backup } from './database'

/** A copy of the signed-in user, so that the client can start in an outage. It is valid only for the same session. */
export async function storeCopy(user: User) {
  const session = storage.getLocal<number>('session') ?? Date.now()
  storage.setLocal('session', session)
  await backup.setAll({ authUser: user, authUserSession: session })
}

export async function readCopy(): Promise<User | undefined> {
  const session = storage.getLocal('session')
  if (session && (await backup.get('authUserSession')) === session) return backup.get<User>('authUser')
}

export const forgetCopy = () => storage.setLocal('session', null)

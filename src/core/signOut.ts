import { useUsers } from '@/store/users'
import { useSession } from './session'
import { storage } from './storage'

/** Signs out for whoever asked; the kiosk's flag and an automatic sign-in end with it. */
export async function signOut() {
  const session = useSession()
  if (session.signingOut) return
  await session.signOut()
  useUsers().wasSignedOut = true
  storage.set('standalone', false)
}

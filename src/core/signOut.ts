import { storage } from '@/platform/storage'
import { useUsers } from '@/store/users'
import { useSession } from './session'

/** Signs out because a person wants it. So the device is no kiosk any more, and doesn't sign in again by itself. */
export async function signOut() {
  const session = useSession()
  if (session.signingOut) return
  await session.signOut()
  useUsers().wasSignedOut = true
  storage.set('standalone', false)
}

import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useGymInformationNotices } from '@/store/gym-information-notices'
import { useUsers } from '@/store/users'

/** The notices about the phone app for staff, about a review of the service, and about lock points. */
type GymNotice = 'kvr_my_gym_initial' | 'rate_us' | 'lock_points'

/** Whether the gym has dismissed a notice: then it isn't shown any more. */
export const hasGymInformationNotice = (notice: GymNotice) =>
  useRoot().myGym?.gym_information_notices?.includes(notice) ?? false

/** Dismisses a notice for the whole gym. When that fails it stays, and can be dismissed again. */
export async function sendGymInformationNotice(notice: GymNotice) {
  try {
    await useGymInformationNotices().upsert([notice])
    await useUsers().getAuthUser()
  } catch {
    return
  }
  bus.emit('fetchLoggedUser')
}

import { useRouter } from 'vue-router'
import { guard } from '@/core/guards'
import { usePermissions } from '@/core/permissions'

/** Whether a link leads the account to what it names: others end on locked settings, or back at the desk. */
export function useMayOpen() {
  const router = useRouter()
  const permissions = usePermissions()

  return (address: string) => {
    const target = router.resolve(address)
    return guard(target) === true && (permissions.isOwner || target.path !== '/gym/administration/settings')
  }
}

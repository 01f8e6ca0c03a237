import { useRouter } from 'vue-router'
import { guard } from '@/core/guards'
import { usePermissions } from '@/core/permissions'

/**
 * Whether the account may open the page of a link. Otherwise the link would lead back to the desk, or to settings that
 * are locked.
 */
export function useMayOpen() {
  const router = useRouter()
  const permissions = usePermissions()

  return (address: string) => {
    const target = router.resolve(address)
    return guard(target) === true && (permissions.isOwner || target.path !== '/gym/administration/settings')
  }
}

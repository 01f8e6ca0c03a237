import { computed } from 'vue'
import { useForm } from '@/core/form'
import { usePermissions } from '@/core/permissions'
import { useSwitches } from '@/core/switches'
import { useOnlinePayments, type ComgateConnection } from '@/store/online-payments'
import { useConnection } from '../connections/useConnection'

/** The gym's connection to Comgate, by keys that the owner types here. Other staff don't get to see them. */
export function useComgate() {
  const store = useOnlinePayments()
  const permissions = usePermissions()
  const switches = useSwitches()

  const { loaded, change } = useConnection(
    async (): Promise<{ comgate_connect?: ComgateConnection | null }> =>
      permissions.isOwner ? (await store.getComgateConnect()).data : {},
    () => switches.enableComgatePayments || undefined,
  )
  const connection = computed(() => loaded.data?.comgate_connect)

  const blank = { merchant_id: '', merchant_secret: '' }
  const form = useForm(blank, {
    source: () => loaded.data && { ...blank, ...connection.value },
    renew: loaded,
    save: ({ merchant_id, merchant_secret }) => change(store.upsertComgateConnect([merchant_id, merchant_secret])),
  })
  return {
    loaded,
    form,
    get connection() {
      return connection.value
    },
  }
}

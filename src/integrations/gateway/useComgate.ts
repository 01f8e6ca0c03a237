import { computed } from 'vue'
import { bus, useBus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { useForm } from '@/core/form'
import { useLoad } from '@/core/load'
import { usePermissions } from '@/core/permissions'
import { useSwitches } from '@/core/switches'
import { useOnlinePayments, type ComgateConnection } from '@/store/online-payments'

/** The gateway that the gym is connected to by what it has issued. Other staff don't get to see that. */
export function useComgate() {
  const store = useOnlinePayments()
  const permissions = usePermissions()
  const switches = useSwitches()

  const loaded = useLoad(
    async (): Promise<{ comgate_connect?: ComgateConnection | null }> =>
      permissions.isOwner ? (await store.getComgateConnect()).data : {},
    { question: () => switches.enableComgatePayments || undefined, onFailure: tellFailure },
  )
  useBus('initItems', loaded.load)
  const connection = computed(() => loaded.data?.comgate_connect)

  const blank = { merchant_id: '', merchant_secret: '' }
  const form = useForm(blank, {
    source: () => loaded.data && { ...blank, ...connection.value },
    renew: loaded,
    async save({ merchant_id, merchant_secret }) {
      await store.upsertComgateConnect([merchant_id, merchant_secret])
      bus.emit('notifyActionSuccess')
      await loaded.load()
    },
  })
  return {
    loaded,
    form,
    get connection() {
      return connection.value
    },
  }
}

import { tellFailure } from '@/core/failures'
import { useForm } from '@/core/form'
import { useLoad } from '@/core/load'
import { bus, useBus } from '@/platform/bus'
import { useOnlinePayments, type RefundRuleSet } from '@/store/online-payments'

type Store = ReturnType<typeof useOnlinePayments>
type Loaded = Awaited<ReturnType<Store['getStripeRefundRules']>>['data']
type Sent = Parameters<Store['updateStripeRefundRules']>[0]

/** The form of a set of refund rules, which are loaded and saved together with whatever else belongs to the set. */
export function useRefundForm<Fields extends object>(
  set: RefundRuleSet,
  { read, write }: { read: (loaded: Loaded) => Fields; write: (fields: Fields) => Sent },
) {
  const store = useOnlinePayments()
  const loaded = useLoad(async () => (await store.getStripeRefundRules([set])).data, { onFailure: tellFailure })
  useBus('initItems', loaded.load)

  const form = useForm(read({}), {
    source: () => loaded.data && read(loaded.data),
    renew: loaded,
    async save(fields) {
      const { data } = await store.updateStripeRefundRules(write(fields))
      bus.emit('notifyActionSuccess', data.messages)
      loaded.load()
    },
  })
  return { form, loaded }
}

import { watch, watchEffect } from 'vue'
import { isDrawn } from '@/core/drawn'
import { useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'
import { isRefusal } from '@/platform/http'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'

/** Keeps in the store which card terminals the gym has, what can be paid on them, and whether they work. */
export function useCardTerminals() {
  const root = useRoot()
  const store = useDotypay()

  const terminals = useLoad(async () => (await store.getDotypayTerminals()).data, {
    question: () => (isDrawn.value ? root.myGym?.id : undefined),
  })
  useBus('getDotypayTerminals', terminals.load)
  watch(
    () => terminals.data,
    (data) => {
      if (!data) return // the store itself forgets the terminals of another gym
      store.terminals = data.terminals
      store.dotypayConnect = data.payment_methods && { payment_methods: data.payment_methods }
    },
  )

  watchEffect(() => {
    const { loading, failure, data } = terminals
    store.haveTerminalsFailed = !data && Boolean(failure) && !isRefusal(failure)
    store.areTerminalsAwaited = !data && (loading || !failure)
  })

  const diagnosis = useLoad(async () => (await store.diagnoseConnectedTerminal()).data.status, {
    question: () => (store.dotypayConnect ? root.myGym?.id : undefined),
  })
  useBus('diagnoseConnectedTerminal', diagnosis.load)
  watchEffect(() => {
    const { loading, failure, data } = diagnosis
    if (data || failure || loading) store.dotypayStatus = loading ? 'loading' : failure ? 'connection_error' : data!
  })
}

import { useLoad } from '@/core/load'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'

/** Keeps in the store which card terminals the gym has, and what can be paid on them. */
export function useLoadedTerminals() {
  const root = useRoot()
  const store = useDotypay()

  useLoad(
    async () => {
      const { terminals, payment_methods } = (await store.getDotypayTerminals()).data
      store.terminals = terminals
      store.dotypayConnect = payment_methods && { payment_methods }
    },
    { question: () => root.myGym?.id },
  )
}

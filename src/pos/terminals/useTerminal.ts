import { computed, ref, watch } from 'vue'
import { useDotypay } from '@/store/dotypay'

/** The card terminal for a payment: the gym's usual one, until somebody chooses another. */
export function useTerminal(method: () => string | null) {
  const dotypay = useDotypay()
  /** None: no terminal asks for the card. */
  const terminalId = ref<number | null>(null)
  watch(
    () => dotypay.terminals,
    (terminals) => (terminalId.value = terminals.find(({ default_terminal }) => default_terminal)?.id ?? null),
    { immediate: true },
  )
  return {
    terminalId,
    /** The gym's terminals take this payment method. */
    isForTerminal: computed(() => dotypay.dotypayConnect?.payment_methods.includes(method() ?? '') ?? false),
  }
}

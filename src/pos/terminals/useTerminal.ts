import { until } from '@vueuse/core'
import { computed, nextTick, ref, watch } from 'vue'
import { Refusal } from '@/core/failures'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useDotypay } from '@/store/dotypay'
import type { Order } from '@/store/orders'

/** How long a sale waits until the terminals are known, in milliseconds. */
const PATIENCE = 10_000

/** The gym's terminals take this payment method. */
export const takes = (method: string | null) =>
  useDotypay().dotypayConnect?.payment_methods.includes(method ?? '') ?? false

type Paid = Pick<Order, 'payment_method'> & Partial<Pick<Order, 'dotypay_payment' | 'wordline_payment'>>

/** The desk gave up waiting for a terminal and took cash, but then the terminal took the money after all. */
export const isPaidTwice = ({ payment_method, dotypay_payment, wordline_payment }: Paid) =>
  payment_method === 'cash' && [dotypay_payment, wordline_payment].some((payment) => payment?.status === 'paid')

/** A card terminal can't give money back. */
export const refusesTotal = (method: string | null, total: number) => total < 0 && takes(method)

/** The card terminal for a payment: the gym's usual one, until somebody chooses another. */
export function useTerminal(method: () => string | null) {
  const dotypay = useDotypay()
  /** `null`: no terminal asks for the card. */
  const terminalId = ref<number | null>(null)
  watch(
    () => dotypay.terminals,
    (terminals) => (terminalId.value = terminals.find(({ default_terminal }) => default_terminal)?.id ?? null),
    { immediate: true },
  )
  return {
    terminalId,
    /**
     * Call it before a sale is saved. It waits until the terminals have loaded, and throws when they can't be loaded.
     * Otherwise the sale would count as paid by card, but no terminal would ask for the card.
     */
    async waitForTerminals() {
      if (!method() || method() === 'cash') return
      if (dotypay.haveTerminalsFailed) {
        bus.emit('getDotypayTerminals')
        await nextTick()
      }
      await until(() => dotypay.areTerminalsAwaited).toBe(false, { timeout: PATIENCE })
      if (dotypay.areTerminalsAwaited || dotypay.haveTerminalsFailed) throw new Refusal(t('card_terminals_not_reached'))
    },
    isForTerminal: computed(() => takes(method())),
  }
}

import { ref } from 'vue'
import { useAction } from './action'
import { showAlert, type Alert } from './alerts'

/** The click that closes the verdict lies outside the menu, which takes so long to decide whether it closes, too. */
const CLICK = 100
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/**
 * Asks the service about a card that was read, or a payment, and shows what came of it. Until staff have closed that, it
 * is `running`, and nothing else is asked.
 */
export function useVerdict() {
  const asking = ref(false)
  const action = useAction(async (ask: () => Promise<Alert | undefined>) => {
    asking.value = true
    const verdict = await ask().finally(() => (asking.value = false))
    if (!verdict) return
    if (!(await showAlert(verdict))) return // Escape closes the menu next, however fast it comes
    await wait(0) // a busy browser can let a longer timer overtake the menu's own
    await wait(CLICK)
  })

  return {
    get asking() {
      return asking.value
    },
    get running() {
      return action.running
    },
    run: action.run,
  }
}

import { ref } from 'vue'
import { dropAlert, showAlert, type Alert } from './alerts'
import { tellFailure } from './failures'

/**
 * A click that closes the alert is also a click outside the menu below it. This is how long the menu takes to decide
 * whether it closes at such a click.
 */
const CLICK = 100
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/** Good news needn't be closed: the next card replaces it. */
const PASSED = 'verdict'

/**
 * Asks the service about a card or a payment, one at a time, and shows the outcome in an alert. `running` is true until
 * staff have closed it, to keep the menu below open.
 */
export function useVerdict() {
  const asking = ref(false)
  const running = ref(0)

  async function show(ask: () => Promise<Alert | undefined>) {
    const verdict = await ask().finally(() => (asking.value = false))
    if (!verdict) return
    const about = verdict.kind === 'success' ? PASSED : undefined
    // After Escape there is no wait: the next Escape has to close the menu, however soon it comes.
    if (!(await showAlert({ about, ...verdict }))) return
    await wait(0) // a busy browser can let a longer timer overtake the menu's own
    await wait(CLICK)
  }

  return {
    get asking() {
      return asking.value
    },
    get running() {
      return running.value > 0
    },
    async run(ask: () => Promise<Alert | undefined>) {
      if (asking.value) return
      dropAlert(PASSED)
      asking.value = true
      running.value++
      await show(ask).catch((error) => tellFailure(error))
      running.value--
    },
  }
}

import { ref } from 'vue'
import { dropAlert, showAlert, type Alert } from './alerts'
import { tellFailure } from './failures'

/** The click that closes the verdict lies outside the menu, which takes so long to decide whether it closes, too. */
const CLICK = 100
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/** Good news have been read when the next card comes. */
const PASSED = 'verdict'

/**
 * Asks the service about a card that was read, or a payment, one at a time, and shows what came of it. It is `running`
 * until staff have closed that.
 */
export function useVerdict() {
  const asking = ref(false)
  const running = ref(0)

  async function show(ask: () => Promise<Alert | undefined>) {
    const verdict = await ask().finally(() => (asking.value = false))
    if (!verdict) return
    const about = verdict.kind === 'success' ? PASSED : undefined
    if (!(await showAlert({ about, ...verdict }))) return // Escape closes the menu next, however fast it comes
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

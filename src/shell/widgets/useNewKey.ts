import { ref } from 'vue'
import { useAction } from '@/core/action'
import { useOutlasts } from '@/core/navigation'
import { useWorksOn } from '@/core/outage'
import { useUnsaved } from '@/core/unsaved'
import { bus } from '@/platform/bus'
import type { Answer } from '@/platform/http'
import { useStay } from '../useStay'

/**
 * The service tells a new key only once, in its answer. This keeps it for a `PlainTextTokenDialog`, and until that is
 * closed, nothing leads away from the page: the key would be lost.
 */
export function useNewKey() {
  const token = ref('')
  const isShown = ref(false)
  const issuing = useAction(async (issue: () => Answer<{ plain_text_token: string }>) => {
    token.value = (await issue()).data.plain_text_token
    isShown.value = true
    bus.emit('initItems')
  })

  const isAtStake = () => issuing.running || isShown.value
  useStay(isAtStake)
  useWorksOn(isAtStake)
  useUnsaved(isAtStake)
  useOutlasts(isAtStake)

  return {
    issue: issuing.run,
    get running() {
      return issuing.running
    },
    get token() {
      return token.value
    },
    get isShown() {
      return isShown.value
    },
    set isShown(shown) {
      isShown.value = shown
    },
  }
}

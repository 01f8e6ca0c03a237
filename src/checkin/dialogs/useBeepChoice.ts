import { ref, shallowRef, watch } from 'vue'
import { useAction } from '@/core/action'
import { useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'
import { followChoice } from '../followCheckIn'

interface Steps<Waiting, Option> {
  load: (waiting: Waiting) => Promise<Option[]>
  save: (waiting: Waiting, optionId: number) => Promise<unknown>
}

/**
 * For a dialog in which the desk chooses what a check-in waits for. Each opening loads the options and chooses the
 * first. The dialog closes once the service has accepted the choice, and then pushes the completed check-in.
 */
export function useBeepChoice<Waiting extends [pipId: number, ...unknown[]], Option extends { id: number }>({
  load,
  save,
}: Steps<Waiting, Option>) {
  const isOpen = ref(false)
  const waiting = shallowRef<Waiting>()
  const chosen = ref<number>()
  const options = useLoad(load, { question: () => waiting.value })
  watch(
    () => options.data,
    (list) => {
      if (!list?.some(({ id }) => id === chosen.value)) chosen.value = list?.[0]?.id
    },
  )
  useBus('initItems', () => isOpen.value && options.load())

  const saving = useAction(async () => {
    const decided = waiting.value!
    const saved = save(decided, chosen.value!)
    followChoice(decided[0], saved)
    await saved
    if (decided === waiting.value) isOpen.value = false
  })

  return {
    isOpen,
    waiting,
    chosen,
    options,
    saving,
    open(next: Waiting) {
      chosen.value = undefined
      waiting.value = next
      isOpen.value = true
    },
  }
}

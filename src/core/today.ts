import { useEventListener, useIntervalFn } from '@vueuse/core'
import dayjs from 'dayjs'
import { readonly, ref, watch } from 'vue'

const dayOf = (moment: Date) => dayjs(moment).format('YYYY-MM-DD')

/** The current day as "YYYY-MM-DD". At the desk a page stays open for days. */
export function useToday() {
  const today = ref(dayOf(new Date()))
  const look = () => (today.value = dayOf(new Date()))
  useIntervalFn(look, 10_000)
  useEventListener('focus', look) // of a device that has slept
  return readonly(today)
}

/** The day that a page shows. Whoever stands on today stands on it next morning, too. */
export function useShownDay(first?: string) {
  const today = useToday()
  const day = ref(first ?? today.value)
  watch(today, (now, former) => day.value === former && (day.value = now), { flush: 'sync' })
  return { today, day }
}

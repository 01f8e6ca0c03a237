import { useEventListener, useIntervalFn } from '@vueuse/core'
import dayjs from 'dayjs'
import { readonly, ref, watch } from 'vue'

const dayOf = (moment: Date) => dayjs(moment).format('YYYY-MM-DD')

/** The current day, "YYYY-MM-DD". It changes at midnight, since a page at the desk stays open for days. */
export function useToday() {
  const today = ref(dayOf(new Date()))
  const look = () => (today.value = dayOf(new Date()))
  useIntervalFn(look, 10_000)
  useEventListener('focus', look) // the device may have slept over midnight
  return readonly(today)
}

/** The day that a page shows. If that is today, it moves on at midnight. */
export function useShownDay(first?: string) {
  const today = useToday()
  const day = ref(first ?? today.value)
  watch(today, (now, former) => day.value === former && (day.value = now), { flush: 'sync' })
  return { today, day }
}

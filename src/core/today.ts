import { useEventListener, useIntervalFn } from '@vueuse/core'
import dayjs from 'dayjs'
import { readonly, ref, watch } from 'vue'

/**
 * The current day, "YYYY-MM-DD". It changes at midnight, since a page at the desk stays open for days. It is the device's
 * day; `useToday(gymNow)` gives the gym's.
 */
export function useToday(now = () => dayjs()) {
  const dayNow = () => now().format('YYYY-MM-DD')
  const today = ref(dayNow())
  const look = () => (today.value = dayNow())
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

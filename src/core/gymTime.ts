import dayjs from 'dayjs'
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { serviceTime } from '@/platform/http'
import { usePreference } from './preference'

/** A push comes within so many milliseconds. */
const PROMPT = 20_000
const HALF_HOUR = 30 * 60_000

type Made = { created_at: string }
const since = ({ created_at }: Made) => serviceTime() - dayjs(created_at).valueOf()

/** How far the device's clock is ahead of the gym's, if this was made some minutes ago. Time zones differ by half hours. */
export const aheadOf = (recent: Made) => Math.round(since(recent) / HALF_HOUR) * HALF_HOUR

/**
 * The service tells times as the gym's clock shows them, and the device may be in another time zone. What is pushed as
 * new shows the difference, which the device remembers until it is in another zone.
 */
export const useGymTime = defineStore('gymTime', () => {
  const zone = () => new Date().getTimezoneOffset()
  const learnt = usePreference<{ zone: number; ahead: number } | null>('aheadOfGym', null)
  function learn(made: Made) {
    const ahead = aheadOf(made)
    const isPrompt = Math.abs(since(made) - ahead) < PROMPT // a device that wakes up gets pushes of last night
    if (made.created_at && isPrompt) learnt.value = { zone: zone(), ahead }
  }
  return { ahead: computed(() => (learnt.value?.zone === zone() ? learnt.value.ahead : null)), learn }
})

/** The gym's date and time. */
export const gymNow = () => dayjs(serviceTime() - (useGymTime().ahead ?? 0))

/** How long ago something was made, in milliseconds. */
export const ageOf = (made: Made) => since(made) - (useGymTime().ahead ?? 0)

import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { useAttempts } from '@/core/failures'

/** The lock closes again by itself. Until then a further press is a mistake, except at turnstiles. */
const STAYS_OPEN = 3000
/** A turnstile lets one person in. The next press is for the next one. */
const isTurnstile = (door: string) => door.startsWith('point:')

/** The doors that are being opened from afar, or have just been, wherever their buttons stand. */
export const useOpening = defineStore('opening', () => {
  const states = reactive(new Map<string, 'opening' | 'open'>())
  const closing = new Map<string, ReturnType<typeof setTimeout>>()
  const attempt = useAttempts()

  return {
    isOpening: (door: string) => states.get(door) === 'opening',
    isOpen: (door: string) => states.get(door) === 'open',
    /** `act` tells the person that it went well, and throws unless the door has really opened. */
    async open(door: string, act: () => Promise<unknown>) {
      if (states.get(door) === 'opening' || (states.has(door) && !isTurnstile(door))) return
      clearTimeout(closing.get(door))
      states.set(door, 'opening')
      if (!(await attempt(door, act))) return void states.delete(door)
      states.set(door, 'open')
      closing.set(
        door,
        setTimeout(() => states.delete(door), STAYS_OPEN),
      )
    },
  }
})

import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { useAttempts } from '@/core/failures'

/** The lock closes again by itself. Until then a further press is a mistake. */
const STAYS_OPEN = 3000

/** The doors that are being opened from afar, or have just been, wherever their buttons stand. */
export const useOpening = defineStore('opening', () => {
  const states = reactive(new Map<string, 'opening' | 'open'>())
  const attempt = useAttempts()

  return {
    isOpening: (door: string) => states.get(door) === 'opening',
    isOpen: (door: string) => states.get(door) === 'open',
    /** `act` tells the person that it went well, and throws unless the door has really opened. */
    async open(door: string, act: () => Promise<unknown>) {
      if (states.has(door)) return
      states.set(door, 'opening')
      if (!(await attempt(door, act))) return void states.delete(door)
      states.set(door, 'open')
      setTimeout(() => states.delete(door), STAYS_OPEN)
    },
  }
})

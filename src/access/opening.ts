import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { tellFailure } from '@/core/failures'

/** The lock closes again by itself. Until then a further press is a mistake. */
const STAYS_OPEN = 3000

/** The doors that are being opened from afar, or have just been, wherever their buttons stand. */
export const useOpening = defineStore('opening', () => {
  const states = reactive(new Map<string, 'opening' | 'open'>())

  return {
    isOpening: (door: string) => states.get(door) === 'opening',
    isOpen: (door: string) => states.get(door) === 'open',
    /** `act` tells the person how it went, and resolves with whether the door has really opened. */
    async open(door: string, act: () => Promise<boolean>) {
      if (states.has(door)) return
      states.set(door, 'opening')
      const hasOpened = await act().catch(tellFailure)
      if (!hasOpened) return void states.delete(door)
      states.set(door, 'open')
      setTimeout(() => states.delete(door), STAYS_OPEN)
    },
  }
})

import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { storage } from '@/core/storage'
import type { GymOrderItem } from './gym-orders'
import { useRoot } from './index'

const KEY = 'gymOrderCartItems'

/** A line that names no gym belongs to every one. */
interface KeptLine extends GymOrderItem {
  gym_id?: number
}
function withoutGym({ ...line }: KeptLine): GymOrderItem {
  delete line.gym_id
  return line
}
const read = () => storage.get<KeptLine[]>(KEY) ?? []

/**
 * What the gym is about to order from the service. The device keeps it, for all its tabs; whoever goes on to another gym
 * orders nothing there that was meant for this one.
 */
export const useCart = defineStore('cart', () => {
  const root = useRoot()
  const kept = shallowRef(read())
  storage.onChange(KEY, () => (kept.value = read()))
  const isHere = ({ gym_id }: KeptLine) => gym_id === undefined || gym_id === root.myGym?.id
  const lines = computed(() => kept.value.filter(isHere).map(withoutGym))

  function keep(change: (own: KeptLine[]) => KeptLine[]) {
    const all = read()
    kept.value = storage.set(KEY, [...all.filter((line) => !isHere(line)), ...change(all.filter(isHere))])
  }

  return {
    lines,
    /** In euro without VAT. */
    total: computed(() => lines.value.reduce((sum, { total_price }) => sum + total_price, 0)),
    add: (line: GymOrderItem) => keep((own) => [...own, { ...line, gym_id: root.myGym?.id }]),
    remove: (index: number) => keep((own) => own.filter((_, at) => at !== index)),
    empty: () => keep(() => []),
  }
})

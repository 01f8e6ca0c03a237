import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import type { GymOrderItem } from './gym-orders'
import { useRoot } from './index'

const KEY = 'gymOrderCartItems'

/** A line without a gym is shown in every gym. */
interface KeptLine extends GymOrderItem {
  gym_id?: number
}
function withoutGym({ ...line }: KeptLine): GymOrderItem {
  delete line.gym_id
  return line
}
const read = () => storage.get<KeptLine[]>(KEY) ?? []

/**
 * What the gym is about to order from the service. It is stored on the device, for all tabs. Each gym has its own
 * lines, so that nothing is ordered for the wrong one.
 */
export const useCart = defineStore('cart', () => {
  const root = useRoot()
  const kept = shallowRef(read())
  storage.onChange(KEY, () => (kept.value = read()))
  const isOfThisGym = ({ gym_id }: KeptLine) => gym_id === undefined || gym_id === root.myGym?.id
  const lines = computed(() => kept.value.filter(isOfThisGym).map(withoutGym))

  function changeLines(change: (own: KeptLine[]) => KeptLine[]) {
    const all = read()
    kept.value = storage.set(KEY, [...all.filter((line) => !isOfThisGym(line)), ...change(all.filter(isOfThisGym))])
  }

  return {
    lines,
    /** In euro without VAT. */
    total: computed(() => lines.value.reduce((sum, { total_price }) => sum + total_price, 0)),
    add: (line: GymOrderItem) => changeLines((own) => [...own, { ...line, gym_id: root.myGym?.id }]),
    remove: (index: number) => changeLines((own) => own.filter((_, at) => at !== index)),
    empty: () => changeLines(() => []),
  }
})

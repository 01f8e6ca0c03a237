import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { bus } from '@/core/bus'
import { storage } from '@/core/storage'
import { t } from '@/core/texts'
import type { GymOrderItem } from '@/store/gym-orders'

const KEY = 'gymOrderCartItems'
const read = () => storage.get<GymOrderItem[]>(KEY) ?? []

/** What the owner is about to order from the service. The device keeps it, for all its tabs. */
export const useCart = defineStore('cart', () => {
  const lines = shallowRef(read())
  storage.onChange(KEY, () => (lines.value = read()))
  const keep = (changed: GymOrderItem[]) => (lines.value = storage.set(KEY, changed))

  return {
    lines,
    /** In euro without VAT. */
    total: computed(() => lines.value.reduce((sum, { total_price }) => sum + total_price, 0)),
    add: (line: GymOrderItem) => keep([...read(), line]),
    remove: (index: number) => keep(read().filter((_, at) => at !== index)),
    empty: () => keep([]),
  }
})

/** Puts a line into the cart and leads to it. */
export function useAdding() {
  const cart = useCart()
  const router = useRouter()

  return function add(line: GymOrderItem) {
    cart.add(line)
    bus.emit('notifyActionSuccess', [[t('cart_was_updated_successfully')]])
    if (!router.currentRoute.value.path.includes('/gym-orders')) router.push('/gym-orders')
  }
}

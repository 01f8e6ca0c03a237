import { useRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useCart } from '@/store/cart'
import type { GymOrderItem } from '@/store/gym-orders'

/** Puts an item into the cart, and opens the page with the cart. */
export function useAdding() {
  const cart = useCart()
  const router = useRouter()

  return function add(line: GymOrderItem) {
    cart.add(line)
    bus.emit('notifyActionSuccess', [[t('cart_was_updated_successfully')]])
    if (!router.currentRoute.value.path.includes('/gym-orders')) router.push('/gym-orders')
  }
}

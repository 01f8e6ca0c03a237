import { ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useAction } from '@/core/action'
import { usePermissions } from '@/core/permissions'
import { bus } from '@/platform/bus'
import { useOnlinePayments } from '@/store/online-payments'

/**
 * Connects the gym to Stripe. The owner does this on Stripe's own pages, which lead back here: with "return" when it is
 * done, and with "refresh" when the link has expired and a new one is needed.
 */
export function useStripeOnboarding() {
  const route = useRoute()
  const router = useRouter()

  const starting = useAction(async () => {
    const { success, redirect_url, messages } = (await useOnlinePayments().startOnboarding()).data
    if (success) return location.assign(redirect_url!)
    bus.emit('notifyActionSuccess', messages)
    bus.emit('fetchLoggedUser')
  })

  const { onboarding, ...query } = route.query
  // Names the tab, too: the page may not have written it into the address yet.
  if (onboarding) router.replace({ query: { ...query, navigation: 'payment-gateway' } })
  if (onboarding === 'refresh' && usePermissions().isOwner) starting.run()
  /** The owner has just come back, and Stripe still checks what was entered. */
  const isBack = ref(onboarding === 'return')

  return { starting, isBack }
}

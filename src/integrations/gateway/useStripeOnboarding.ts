import { ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useAction } from '@/core/action'
import { bus } from '@/core/bus'
import { usePermissions } from '@/core/permissions'
import { useOnlinePayments } from '@/store/online-payments'

/** The owner tells the gateway about the gym on its own pages. They lead back here once that is done, or has expired. */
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
  // The tab may have been opened just now, and not stand in the address yet.
  if (onboarding) router.replace({ query: { ...query, navigation: 'payment-gateway' } })
  if (onboarding === 'refresh' && usePermissions().isOwner) starting.run()
  /** What was entered is being looked at. */
  const isBack = ref(onboarding === 'return')

  return { starting, isBack }
}

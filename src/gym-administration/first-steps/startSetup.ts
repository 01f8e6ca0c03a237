import { defineComponent, watch } from 'vue'
import { useRouter } from 'vue-router'
import { useLoad } from '@/core/load'
import { useSession } from '@/core/session'
import { storage } from '@/platform/storage'
import { useRoot } from '@/store'
import { useTickets } from '@/store/tickets'

/**
 * Leads the owner of a gym without any ticket templates to the first steps, once on each device. In a gym that is in use
 * nobody may be led there: several pages then open their dialogs by themselves.
 */
export default defineComponent({
  setup() {
    const root = useRoot()
    const session = useSession()
    const router = useRouter()

    const isNewOwner = () =>
      session.user &&
      session.user.account?.type === 'owner' &&
      !root.impersonating &&
      storage.get('gettingStarted') === undefined
    const templates = useLoad(async () => (await useTickets().getTickets([true])).data.tickets, {
      question: () => (isNewOwner() ? root.myGym?.id : undefined),
    })
    watch(
      () => templates.data?.length,
      (count) => {
        if (count !== 0) return
        storage.set('gettingStarted-gym', root.myGym?.id)
        root.gettingStarted = storage.set('gettingStarted', true)
        router.push('/getting-started')
      },
    )
    return () => null
  },
})

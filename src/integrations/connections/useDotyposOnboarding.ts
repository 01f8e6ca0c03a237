import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useAction } from '@/core/action'
import { useConfirmation } from '@/core/confirmation'
import { usePermissions } from '@/core/permissions'
import { bus } from '@/platform/bus'
import { storage } from '@/platform/storage'
import { useDotypos } from '@/store/dotypos'

const STARTED = 'dotyposOnboarding'
/** Owners who come back later than this are asked first: the link may not belong to the connection that they began. */
const PATIENCE = 60 * 60_000

interface Return {
  gym: string
  token: string | undefined
  cloud: string
}

const single = (value: unknown) => (Array.isArray(value) ? value[0] : value) as string | undefined

/**
 * Connects the gym to the point of sale. The owner does this on another website, which leads back here with a token and
 * the id of a cloud. A link that a stranger has sent could do the same, and the gym's sales would then go to the
 * stranger. So if the owner hasn't begun the connection here, a question comes first.
 */
export function useDotyposOnboarding(gym: () => { uuid: string } | undefined, synchronize: () => unknown) {
  const store = useDotypos()
  const permissions = usePermissions()
  const route = useRoute()
  const router = useRouter()

  const started = storage.get<{ gym: string; at: number }>(STARTED)
  storage.remove(STARTED)
  const wasStartedHere = (uuid: string) => started?.gym === uuid && Date.now() - started.at < PATIENCE

  const starting = useAction(async () => {
    const { redirect } = (await store.startOnboarding()).data
    storage.set(STARTED, { gym: gym()!.uuid, at: Date.now() })
    location.assign(redirect)
  })
  const finishing = useAction(async ({ gym, token, cloud }: Return) => {
    await store.finishOnboarding([gym, token, cloud])
    bus.emit('notifyActionSuccess')
    synchronize()
  })
  const question = useConfirmation(finishing.run)

  watch(gym, (loaded) => {
    const cloud = single(route.query.cloudid)
    if (!loaded || !cloud) return
    const back = { gym: loaded.uuid, token: single(route.query.token), cloud }
    router.replace({ query: {} })
    if (!permissions.isOwner) return
    if (wasStartedHere(loaded.uuid)) finishing.run(back)
    else question.ask(back)
  })

  return { starting, finishing, question }
}

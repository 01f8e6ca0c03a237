import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useAction } from '@/core/action'
import { bus } from '@/core/bus'
import { useConfirmation } from '@/core/confirmation'
import { usePermissions } from '@/core/permissions'
import { storage } from '@/core/storage'
import { useDotypos } from '@/store/dotypos'

const STARTED = 'dotyposOnboarding'
/** Whoever gave up there has started nothing that a link of tomorrow could finish. */
const PATIENCE = 60 * 60_000

interface Return {
  gym: string
  token: string | undefined
  cloud: string
}

const single = (value: unknown) => (Array.isArray(value) ? value[0] : value) as string | undefined

/**
 * The owner connects the gym on the point of sale's own page, which leads back here with a token and the cloud's id. So
 * can any link that somebody has sent, and the gym's sales would go to a stranger: what wasn't started here is asked about.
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

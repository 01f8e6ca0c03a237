import { useRouter } from 'vue-router'
import { tellFailure } from '@/core/failures'
import { isWorthRetrying, useLoad } from '@/core/load'
import { useClients } from '@/store/clients'

/**
 * Loads the client whose page is open. If there is no such client, it leads back to where the person came from. In an
 * outage the page stays, with all that is typed there, until the answer comes.
 */
export function useClientPage(id: string) {
  const router = useRouter()
  return useLoad(
    async () => {
      if (!/^\d+$/.test(id)) throw new TypeError(`No client's id: ${id}`)
      return (await useClients().getClient([id])).data
    },
    {
      onFailure(error) {
        if (isWorthRetrying(error)) tellFailure(error)
        else if (history.length > 1) router.back()
        else router.replace('/')
      },
    },
  )
}

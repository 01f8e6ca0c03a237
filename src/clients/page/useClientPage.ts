import { useRouter } from 'vue-router'
import { tellFailure } from '@/core/failures'
import { isOutage } from '@/core/http'
import { useLoad } from '@/core/load'
import { useClients } from '@/store/clients'

/**
 * The client whose page is open. One that isn't there has no page: it leads back to where the person came from. In an
 * outage the page waits for the client.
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
        if (isOutage(error)) tellFailure(error)
        else if (history.length > 1) router.back()
        else router.replace('/')
      },
    },
  )
}

import { useRouter } from 'vue-router'
import { tellFailure } from '@/core/failures'
import { isOwed, useLoad } from '@/core/load'
import { useClients } from '@/store/clients'

/**
 * The client whose page is open. One that isn't there has no page: it leads back to where the person came from. While
 * the service owes the answer the page waits for it, with all that is typed there.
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
        if (isOwed(error)) tellFailure(error)
        else if (history.length > 1) router.back()
        else router.replace('/')
      },
    },
  )
}

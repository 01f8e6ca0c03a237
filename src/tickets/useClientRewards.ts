import { takeAhead } from '@/core/ahead'
import { useLoad } from '@/core/load'
import { useRewards } from '@/store/rewards'

/** How often a client has charged, and what that earns. The client's page has asked ahead, for both places at once. */
export const useClientRewards = (place: 'page' | 'sale', clientId: () => number) =>
  useLoad(
    async (id) =>
      (await takeAhead(`rewards of ${id} for the ${place}`, () => useRewards().getClientTicketRewards([id]))).data,
    { question: clientId },
  )

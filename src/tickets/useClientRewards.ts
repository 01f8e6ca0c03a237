import { takeAhead } from '@/core/ahead'
import { useLoad } from '@/core/load'
import { useRewards } from '@/store/rewards'

/** How often a client has charged, and what that earns. */
export const useClientRewards = (clientId: () => number) =>
  useLoad(async (id) => (await takeAhead(`rewards of ${id}`, () => useRewards().getClientTicketRewards([id]))).data, {
    question: clientId,
  })

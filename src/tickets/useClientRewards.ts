import { askAhead, takeAhead } from '@/core/ahead'
import { useLoad } from '@/core/load'
import { useRewards } from '@/store/rewards'

const places = ['page', 'sale'] as const
const nameOf = (id: number, place: (typeof places)[number]) => `rewards of ${id} for the ${place}`
const ask = (id: number) => useRewards().getClientTicketRewards([id])

/** The client's page asks while it is still being built, for both places at once. */
export function askRewardsAhead(id: number) {
  const answer = ask(id)
  for (const place of places) askAhead(nameOf(id, place), () => answer)
}

/** How often a client has charged, and what that earns. */
export const useClientRewards = (place: (typeof places)[number], clientId: () => number) =>
  useLoad(async (id) => (await takeAhead(nameOf(id, place), () => ask(id))).data, { question: clientId })

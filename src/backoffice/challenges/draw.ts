import type { ChallengeParticipant } from '@/store/admin/challenges'

const WINNER = 2

/** 0 for somebody who can't win, `WINNER` for somebody who has won. */
const eligibility = ({ connectable }: ChallengeParticipant) => Number(connectable?.reward_eligible ?? 0)
export const canWin = (participant: ChallengeParticipant) => eligibility(participant) !== 0
export const hasWon = (participant: ChallengeParticipant) => eligibility(participant) === WINNER

/** Sorted: first those who have won, then those who can win. */
export const inOrder = (participants: ChallengeParticipant[]) =>
  [...participants].sort((one, other) => eligibility(other) - eligibility(one))

/** The whole number that a text begins with, if there is one. */
export function countOf(text: string | null): number | undefined {
  const count = Number.parseInt(text ?? '', 10)
  return Number.isNaN(count) ? undefined : Math.max(count, 0)
}

function shuffled<Item>(items: Item[]): Item[] {
  const order = [...items]
  for (let last = order.length - 1; last > 0; last--) {
    const drawn = Math.floor(Math.random() * (last + 1))
    ;[order[last], order[drawn]] = [order[drawn]!, order[last]!]
  }
  return order
}

/** Draws `count` of those who can win, each with the same chance. */
export const drawWinners = (participants: ChallengeParticipant[], count = 0) =>
  shuffled(participants.filter(canWin)).slice(0, count)

import { computed, ref, shallowRef, watch } from 'vue'
import type { ChallengeParticipant } from '@/store/admin/challenges'
import { canWin, countOf, drawWinners } from './draw'

/**
 * Draws the winners of a challenge. The service doesn't know of it: the result is gone when the page closes. Before the
 * draw, the first rows have as many gifts as there will be winners. Afterwards the drawn people have them, even if a
 * reload changes their places.
 */
export function useDraw(participants: () => ChallengeParticipant[]) {
  const countText = ref<string | null>('')
  const count = computed(() => countOf(countText.value))
  const winners = shallowRef<ChallengeParticipant[]>()
  const shown = shallowRef<ChallengeParticipant[]>([])
  watch(participants, (all) => (shown.value = all), { immediate: true })

  const isDrawn = ({ client_id }: ChallengeParticipant) =>
    winners.value?.some((winner) => winner.client_id === client_id) ?? false

  const hasGift = (one: ChallengeParticipant, place: number) =>
    winners.value ? isDrawn(one) : count.value !== undefined && place < count.value

  return {
    countText,
    winners,
    shown,
    isDrawn,
    draw() {
      winners.value = drawWinners(participants(), count.value)
      shown.value = [...winners.value, ...participants().filter((one) => !canWin(one))]
    },
    hasGift,
    isLeftOut: (one: ChallengeParticipant, place: number) => count.value !== undefined && !hasGift(one, place),
  }
}

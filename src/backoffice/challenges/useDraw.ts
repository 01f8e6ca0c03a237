import { computed, ref, shallowRef, watch } from 'vue'
import type { ChallengeParticipant } from '@/store/admin/challenges'
import { canWin, countOf, drawWinners } from './draw'

/**
 * The draw of a challenge's winners, which only this page knows. Until then the first rows show how many there will be;
 * afterwards the gifts belong to those who were drawn, wherever a reload puts them.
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

import { computed, ref, watch } from 'vue'
import { useReservables, type Reservable } from '@/store/reservables'

/**
 * Whether the slots of a day show their single places. All resources share this choice. It begins with what is stored
 * for the open resource, or for the first one if none is open.
 */
export function useSinglePlaces(reservables: () => Reservable[] | undefined, active: () => Reservable | undefined) {
  const isChosen = ref(false)
  watch(reservables, (loaded) => (isChosen.value = Boolean((active() ?? loaded?.[0])?.advanced_show)), { once: true })

  /**
   * Stores the choice for the next time. The service only knows how to turn it into its opposite. Nobody is told of a
   * failure, since the view has changed all the same.
   */
  function remember(reservable: Reservable, shows: boolean) {
    if (Boolean(reservable.advanced_show) === shows) return
    reservable.advanced_show = shows
    const forget = () => (reservable.advanced_show = !shows)
    useReservables().changeAdvancedShow([reservable.id]).catch(forget)
  }

  return computed({
    get: () => isChosen.value,
    set(shows) {
      isChosen.value = shows
      remember(active()!, shows)
    },
  })
}

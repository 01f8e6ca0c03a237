import { computed, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useLoad } from '@/core/load'
import { navigation } from '@/core/navigation'
import { usePermissions } from '@/core/permissions'
import { useSession } from '@/core/session'
import { useTab } from '@/shell/page/useTab'
import { useTrainers } from '@/store/trainers'

export const TAB_NAME = 'event_calendar'
const keyOf = (id: number) => `event_calendar-${id}`

/** The calendars that the account may see, which of them is open, and whose events are shown. */
export function useCalendars() {
  const route = useRoute()
  const router = useRouter()
  const session = useSession()
  const permissions = usePermissions()
  const seesAll = computed(() => permissions.isOwnerOrHasPermissionTo('can_manage_global_events_calendar'))

  const showsHidden = ref(false)
  const list = useLoad(async (withHidden: boolean) => (await useTrainers().getTrainers([withHidden])).data, {
    question: () => showsHidden.value,
    keepsFormer: true,
  })
  const trainers = computed(() => list.data?.trainers ?? [])
  const eventCalendars = computed(() => list.data?.event_calendars ?? [])
  const trainerWith = (id: number | null) => trainers.value.find((trainer) => trainer.id === id)

  /** Trainers begin with their own events. */
  const ownTrainer = computed(() => {
    const account = session.user ? session.user.account : undefined
    if (!account || account.type === 'owner') return undefined
    return trainers.value.find(({ connectable_id }) => connectable_id && connectable_id === account.connectable_id)
  })
  /**
   * The id of the chosen trainer. `null` is everyone, and so is a trainer who was removed since. `undefined`: nobody
   * has chosen yet.
   */
  const chosen = ref<number | null>()
  const selectedTrainer = computed({
    get: () => (chosen.value === undefined ? ownTrainer.value : trainerWith(chosen.value))?.id ?? null,
    set(id) {
      chosen.value = id
      router.replace({ query: { ...route.query, selected_trainer: id ?? undefined } })
    },
  })

  const visibleCalendars = computed(() =>
    eventCalendars.value.filter(
      ({ trainer_id }) => seesAll.value || (trainer_id && trainer_id === selectedTrainer.value),
    ),
  )
  const tab = useTab(() => visibleCalendars.value.map(({ id }) => keyOf(id)), TAB_NAME)
  const activeCalendar = computed(() => visibleCalendars.value.find(({ id }) => keyOf(id) === tab.value))
  watch(tab, (key) => {
    if (!key || navigation.loading) return // another page is opening, and this would stop it
    router.replace({ query: { ...route.query, [TAB_NAME]: key } })
  })

  return {
    list,
    trainers,
    eventCalendars,
    showsHidden,
    seesAll,
    selectedTrainer,
    tabs: computed(() => visibleCalendars.value.map((calendar) => ({ key: keyOf(calendar.id), calendar }))),
    activeCalendar,
    /** The trainer of a personal calendar, else the chosen one. */
    activeTrainer: computed(() => trainerWith(activeCalendar.value?.trainer_id || selectedTrainer.value)),
  }
}

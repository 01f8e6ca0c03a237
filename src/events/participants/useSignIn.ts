import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { useForm } from '@/core/form'
import { formatDateTime, formatMoney } from '@/core/formats'
import { checkShown } from '@/core/shown'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { keptRepetition, once, useRepetition } from '@/shell/fields/repetition'
import type { EventCalendar } from '@/store/event-calendars'
import { useEventParticipants, type SignInTerms } from '@/store/event-participants'
import { useEvents, type EventClient, type GymEvent } from '@/store/events'
import type { Trainer } from '@/store/trainers'
import type { watchTrack } from '../page/track'

export interface SignInProps {
  /** The event to sign in to, or a template from which one is made at the given time. `null` makes a new training. */
  item: { event: GymEvent } | null
  createDate?: string | null
  /** "HH:mm" */
  createTime?: string | null
  activeCalendar?: EventCalendar | null
  activeTrainer?: Trainer | null
  /** The track of a variable calendar. */
  trackIndex?: number | null
  /** What stands on it. */
  track?: ReturnType<typeof watchTrack>
}

const nobody = { client: null as EventClient | null, ticket: null as number | null }
const noVisitor = { name: '', email: '', phone_number: '', details: '' }
/** The fields of a new training. They keep their values for the next training. */
const training = () => ({
  event_name: t('training'),
  duration: null as number | string | null,
  price: null as number | string | null,
  trainer_id: null as number | null,
})
const blank = () => ({
  ...nobody,
  ...noVisitor,
  ...once(),
  ...training(),
  price_alternative_id: null as number | null,
  time_from: null as string | null,
})
type SignInValues = ReturnType<typeof blank>

/**
 * Signs one person after another in to an event. The form's fields have the names by which the service refuses them.
 */
export function useSignIn(dialog: Ref<boolean>, props: Readonly<SignInProps>, onSignedIn: () => void) {
  const store = useEventParticipants()
  const group = ref<'clients' | 'non_clients'>('clients')
  /** The event as it was loaded last: the page may have been open since the morning. */
  const latestEvent = shallowRef<GymEvent>()
  watch(
    () => props.item,
    () => (latestEvent.value = undefined),
  )
  const event = computed(() => {
    const given = props.item?.event
    const latest = latestEvent.value
    if (!given || latest?.id !== given.id) return given
    // The calendar knows the day of a course, and when a template is to begin.
    return { ...latest, start: given.start, date_from: (given.template ? given : latest).date_from }
  })
  const isFull = () => Number(event.value?.capacityUsed) >= Number(event.value?.capacity)
  async function loadTerms({ id, template, type, start }: GymEvent) {
    latestEvent.value = template
      ? (await useEvents().getEventTemplates([null])).data.event_templates.find((current) => current.id === id)
      : (await store.getEventParticipants([id, type === 'course' ? start.slice(0, 10) : null])).data.event
  }
  const canRepeat = computed(() => !event.value?.base_event_id)
  const day = computed(() => props.createDate ?? event.value?.start.slice(0, 10) ?? null)

  function termsOf(values: SignInValues): SignInTerms {
    const repeats = canRepeat.value && values.repeats
    return [
      alternative.value?.id ?? null, // a colleague may have removed the chosen one
      values.event_name,
      props.createDate ?? null,
      values.time_from ?? '',
      values.duration ?? '',
      values.price ?? '',
      values.trainer_id ?? props.activeTrainer?.id ?? null,
      props.activeCalendar?.id ?? null,
      repeats ? values.days : null,
      repeats ? values.weeks : null,
      props.trackIndex ?? null,
    ]
  }

  /** Whether the dialog closes after this person, since the next one would need another event. */
  const isLast = (isClient: boolean) =>
    !event.value ||
    Boolean(event.value.template) ||
    (props.trackIndex ?? null) !== null ||
    (isClient && props.activeCalendar?.type === 'variable')

  const form = useForm(blank(), {
    async save(values) {
      const asked = event.value
      const { track } = props
      if (asked) {
        const shown = ({ date_from, duration, currency }: GymEvent) => [
          formatDateTime(date_from),
          formatMoney(Number(price.value), currency),
          t(isFull() ? 'substitute' : 'free_capacity'),
          ...(track?.takenBy(asked.start, Number(alternative.value?.duration || duration)) ?? []),
        ]
        await checkShown(
          () => shown(event.value!),
          () => loadTerms(asked),
          async () => track?.renew(),
        )
      }
      const eventId = event.value?.id ?? 'new'
      const isClient = group.value === 'clients'
      const { name, email, phone_number, details } = values
      const { data } = await (isClient
        ? store.storeClient([eventId, values.client!.id, values.ticket, ...termsOf(values)])
        : store.storeNonClient([eventId, name, email, phone_number, details, ...termsOf(values)]))
      const latest = latestEvent.value
      if (latest) latestEvent.value = { ...latest, capacityUsed: latest.capacityUsed + 1 }
      Object.assign(form.values, isClient ? nobody : noVisitor)
      onSignedIn()
      bus.emit('reloadEventParticipants')
      bus.emit('notifyActionSuccess', data.messages)
      if (isLast(isClient)) dialog.value = false
    },
  })
  const { values } = form

  // Compares the id, since the event may load again while somebody types.
  watch(
    [dialog, () => event.value?.id],
    () => {
      if (!dialog.value) return
      const former = { ...values }
      form.reset() // forgets why somebody else was refused
      Object.assign(values, former, nobody, noVisitor, once(), {
        price_alternative_id: null,
        time_from: props.createTime ?? null,
        trainer_id: props.activeTrainer?.id ?? values.trainer_id,
      })
    },
    { immediate: true },
  )
  useRepetition(values, () => day.value)

  const alternative = computed(() =>
    event.value?.price_alternatives?.find(({ id }) => id === values.price_alternative_id),
  )
  /** A training costs what is typed, an event its own price or the one that is chosen instead. */
  const price = computed(() => (event.value ? (alternative.value ?? event.value).price : values.price))
  /** The choices that stay for the next person, shown beside the button. */
  const keptChoices = computed(() => [
    ...(alternative.value ? [{ text: alternative.value.name, drop: () => (values.price_alternative_id = null) }] : []),
    ...(canRepeat.value ? keptRepetition(values) : []),
  ])

  return {
    group,
    event,
    canRepeat,
    day,
    form,
    keptChoices,
    place: computed(() => ({ price: price.value, day: day.value })),
    isReady: computed(() => Boolean(group.value === 'clients' ? values.client : values.name && values.email)),
  }
}

export type SignInForm = ReturnType<typeof useSignIn>['form']

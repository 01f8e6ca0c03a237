import { computed, inject, onScopeDispose, provide, ref, watch, type InjectionKey } from 'vue'
import { useForm } from '@/core/form'
import { currencyOf, formatMoney } from '@/core/formats'
import { checkShown } from '@/core/shown'
import { useUnsavedOnPage } from '@/core/unsaved'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { keptRepetition, once, useRepetition, weekdaysFrom } from '@/shell/fields/repetition'
import type { BookingClient } from '@/store/client-tickets'
import { useReservables, type Reservable, type ReservationSlot } from '@/store/reservables'
import { useReservations } from '@/store/reservations'
import { fittingTicket, ticketsOf } from './payment'
import { chooseAgain, chosenOf, fresh, release, repriced, totalOf } from './slots'

interface Day {
  reservable: Reservable
  slots?: ReservationSlot[]
  clients?: BookingClient[]
}

/** Most fields are named as the service's refusals name them. */
const blank = () => ({
  group: 'clients' as 'clients' | 'non_clients',
  client_id: null as number | null,
  ticket: null as number | null,
  name: '',
  email: '',
  extra_attendees: 0 as number | string | null,
  ...once(),
})

interface Kept {
  values?: ReturnType<typeof blank>
  date?: string
  clients?: BookingClient[]
  /** The membership that was proposed for the court before; this one may allow others. */
  proposed?: number | null
  /** Reloads the day that is open by now: an answer may come after somebody has gone on to another court. */
  changed?: () => void
}
const KEPT: InjectionKey<Kept> = Symbol('caller')

/** The page keeps what is known of a caller, who may ask for another court when the first one is taken. */
export const keepCaller = () => provide(KEPT, {})

/**
 * Chooses slots of a day, and books them for somebody. After a booking the form stays as it is, for the next one.
 * `changed` loads the day again, also after a refusal: somebody else may have been faster.
 */
export function useBooking(day: Readonly<Day>, date: () => string, changed: () => void) {
  const slots = ref<ReservationSlot[]>()
  watch(
    () => day.slots,
    (loaded) =>
      (slots.value = loaded && chooseAgain(fresh(loaded), slots.value ?? [], Number(day.reservable.capacity))),
    { immediate: true },
  )
  watch(date, () => (slots.value = slots.value && fresh(slots.value)))
  const chosen = computed(() => chosenOf(slots.value ?? []))

  const kept = inject(KEPT, {})
  kept.changed = changed
  const form = useForm(kept.values ?? blank(), {
    async save({ group, client_id, ticket, name, email, extra_attendees, repeats, days, weeks }) {
      const isClient = group === 'clients'
      const [booked, bookedDay] = [chosen.value, date()]
      try {
        let current = booked
        const shown = () => [formatMoney(totalOf(current, Number(extra_attendees)), currencyOf(day.reservable))]
        await checkShown(shown, async () => {
          const { data } = await useReservables().getReservationsForDay([day.reservable.id, bookedDay])
          current = repriced(booked, data.reservations)
        })
        const { data } = await useReservations().reserve([
          day.reservable.id,
          isClient ? 'client' : 'attendee',
          isClient ? client_id : null,
          isClient ? null : name,
          isClient ? client.value!.user.email : email,
          booked,
          isClient ? ticket : null,
          Number(extra_attendees),
          bookedDay,
          repeats ? days : null,
          repeats ? weeks : null,
        ])
        if (slots.value && date() === bookedDay) slots.value = release(slots.value, booked)
        bus.emit('notifyActionSuccess', data.messages)
      } finally {
        kept.changed?.()
      }
    },
  })
  const { values } = form
  useRepetition(values, date)
  if (kept.date !== date()) values.days = weekdaysFrom(values.repeats, date())
  onScopeDispose(() => Object.assign(kept, { values: { ...values }, date: date(), clients: clients.value }))

  /**
   * The service lists only clients with credit. The chosen client stays in the list after spending the last of it,
   * since they may ask for another slot.
   */
  const clients = computed<BookingClient[] | undefined>((former = kept.clients) => {
    const chosen = former?.find(({ id }) => id === values.client_id)
    if (!chosen || !day.clients || day.clients.some(({ id }) => id === chosen.id)) return day.clients
    return [...day.clients, { ...chosen, tickets: [], shared_tickets: [] }]
  })
  const client = computed(() => clients.value?.find(({ id }) => id === values.client_id))
  function propose() {
    kept.proposed = fittingTicket(client.value, day.reservable.allowed_tickets)?.id ?? null
    form.field('ticket')['onUpdate:modelValue'](kept.proposed) // why another one was refused goes, too
  }
  watch(() => values.client_id, propose)
  watch(client, (known) => {
    if (values.ticket && !ticketsOf(known).some(({ id }) => id === values.ticket)) propose()
  })
  if (client.value && values.ticket === kept.proposed) propose()

  const isReady = computed(
    () => chosen.value.length > 0 && Boolean(values.group === 'clients' ? client.value : values.name.trim()),
  )
  useUnsavedOnPage(() => ({ changed: isReady.value, saving: form.saving }))

  return {
    slots,
    chosen,
    form,
    /** What stays chosen for the next caller, too. */
    kept: computed(() => [
      ...(values.extra_attendees
        ? [{ text: `${t('extra_attendees')}: ${values.extra_attendees}`, drop: () => (values.extra_attendees = 0) }]
        : []),
      ...keptRepetition(values),
    ]),
    clients,
    client,
    total: computed(() => totalOf(chosen.value, Number(values.extra_attendees))),
    isReady,
  }
}

export type Booking = ReturnType<typeof useBooking>

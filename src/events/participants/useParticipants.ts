import { useNow } from '@vueuse/core'
import dayjs from 'dayjs'
import { computed, inject, onScopeDispose, provide, proxyRefs, ref, watchEffect, type InjectionKey } from 'vue'
import { useConfirmation } from '@/core/confirmation'
import { tellFailure } from '@/core/failures'
import { isWorthRetrying, useLoad } from '@/core/load'
import { checkShown } from '@/core/shown'
import { bus, useBus } from '@/platform/bus'
import { hasJustChanged, isRefusal, type Answer, type Messages } from '@/platform/http'
import { t } from '@/platform/texts'
import { useEventParticipants } from '@/store/event-participants'
import type { CalendarEntry } from '../entry'
import { busyEvents } from './openEvent'
import { personOfClient, personOfVisitor, termsOf, type Person } from './people'

/** Who is signed in to an event, and what staff change about them. */
function createParticipants(entry: CalendarEntry, close: () => void) {
  const store = useEventParticipants()
  const now = useNow({ interval: 60_000 })
  const isCourse = entry.event.type === 'course'
  const list = useLoad(
    async () => (await store.getEventParticipants([entry.id, isCourse ? entry.start.slice(0, 10) : null])).data,
    { onFailure: failed },
  )
  useBus('reloadEventParticipants', list.load)
  useBus('initItems', list.load)

  /**
   * When the list can't be loaded again, it stays, since somebody may be halfway through it. It only closes if the
   * event is gone.
   */
  function failed(error: unknown) {
    if (isWorthRetrying(error)) tellFailure(error)
    if (!isWorthRetrying(error) || !list.data) close()
  }

  const event = computed(() => list.data?.event ?? entry.event)
  /**
   * The shown day of a course, since each day has its own attendance. `undefined`: the event is no course. `null`: the
   * course no longer has this day.
   */
  const courseDay = computed(() =>
    event.value.generate_type === 'course' ? (list.data?.event_courses[0] ?? null) : undefined,
  )

  function isPresent({ pivot }: Person) {
    if (courseDay.value === undefined) return !pivot.absent
    return courseDay.value?.attendee_event_course.some(({ id }) => id === pivot.id) ?? false
  }

  const clients = computed(() => (list.data?.clients ?? []).map(personOfClient))
  const visitors = computed(() => (list.data?.non_clients ?? []).map(personOfVisitor))

  /** Another desk, a membership or an online payment may have paid since the person was shown like this. */
  function checkPerson(person: Person, isOwn = false) {
    let current: Person | undefined = person
    return checkShown(
      () => current && (isOwn ? [] : termsOf(current, event.value.currency)),
      async () => {
        await list.renew()
        current = [...clients.value, ...visitors.value].find(({ pivot }) => pivot.id === person.pivot.id)
      },
    )
  }

  /** Resolves when the list shows the change, or what another desk has done before it. */
  async function change(answer: Answer<Messages>) {
    try {
      const { data } = await answer
      bus.emit('notifyActionSuccess', data.messages)
    } catch (error) {
      if (isRefusal(error)) list.load()
      throw error
    }
    await list.load()
  }

  const isChanging = ref(false)
  const places = useConfirmation(
    async ({ person, leaves, send }: { id: string; person: Person; leaves: boolean; send: () => Answer<Messages> }) => {
      isChanging.value = true
      try {
        // Who has just paid by a membership can leave, but the price of others they bring along has to be seen.
        await checkPerson(person, leaves && hasJustChanged(`events/${entry.id}/participants/${person.id}/`))
        await change(send())
        bus.emit('reloadEvents')
      } finally {
        isChanging.value = false
      }
    },
    { closesOnFailure: true },
  )

  /** The rows are close together, so the question names the person, in case the wrong one was pressed. */
  const question = ref<string>()
  function askAbout(person: Person, change: string, send: () => Answer<Messages>, leaves = false) {
    question.value = `${change}: ${person.name}. ${t('do_you_really_want_to_confirm_action')}`
    places.ask({ id: question.value, person, leaves, send })
  }

  watchEffect(() => {
    if (list.loading || isChanging.value) busyEvents.add(entry.id)
    else busyEvents.delete(entry.id)
  })
  onScopeDispose(() => busyEvents.delete(entry.id))

  return proxyRefs({
    list,
    event,
    /** A course has many days, so the times of the shown one come from the calendar. */
    times: computed(() => (isCourse ? entry : event.value)),
    clients,
    visitors,
    signedOut: computed(() => list.data?.signed_out_participants ?? []),

    isPresent,
    /** It is a day of a course that hasn't begun: nobody is missing yet. */
    isAhead: computed(() => Boolean(courseDay.value && dayjs(courseDay.value.date_from).isAfter(now.value))),
    /** False if the course no longer has this day. */
    canMark: computed(() => courseDay.value !== null),
    markPresence: (person: Person) => {
      const { id, group, pivot } = person
      const isAbsent = isPresent(person)
      if (!courseDay.value) return change(store.markAsAbsent([entry.id, id, group, isAbsent]))
      const day = dayjs(courseDay.value.date_from).format('YYYY-MM-DD')
      return change(store.markAsAbsentInCourse([entry.id, pivot.id, day, isAbsent]))
    },
    async markPayment(person: Person) {
      await checkPerson(person)
      return change(store.markAsPaid([entry.id, person.id, person.group, !person.pivot.paid]))
    },
    async changeTicket(person: Person, ticketId: number) {
      await checkPerson(person)
      return change(store.updateEventParticipantTicket([entry.id, person.id, ticketId]))
    },

    /** Changes that free or take places are asked about first. */
    places,
    question,
    isChanging,
    signOut: (person: Person) =>
      askAbout(
        person,
        t('to_sign_out'),
        () =>
          person.group === 'clients'
            ? store.deleteClient([entry.id, person.id])
            : store.deleteNonClient([entry.id, person.id]),
        true,
      ),
    changeExtraAttendees: (person: Person, count: number) =>
      askAbout(person, `${t('extra_attendees')} +${count}`, () =>
        store.updateEventExtraAttendees([entry.id, person.id, person.group, count]),
      ),
  })
}

const key: InjectionKey<ReturnType<typeof createParticipants>> = Symbol('participants')

/** Call it in the sheet. Everything within the sheet then gets the same participants by `useParticipants`. */
export function provideParticipants(entry: CalendarEntry, close: () => void) {
  const participants = createParticipants(entry, close)
  provide(key, participants)
  return participants
}
export const useParticipants = () => inject(key)!

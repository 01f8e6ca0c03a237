/*
 * Reads and changes trainers through the service, and keeps no list of its own: the answers go to
 * the caller. Reading uses a manager address, changing uses owner addresses. Creating and updating
 * share `trainerBody`, which names the values by their place.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { EventCalendar } from './event-calendars'

/** Who leads events: a member of the staff, or somebody known only by name. */
export interface Trainer {
  id: number
  user: { name: string; email: string | null }
  /** The staff account. */
  connectable_id: number | null
  connectable_type: string | null
  personal_calendar: boolean
  /** Set when hidden. */
  deleted_at: string | null
}

type TrainerValues = [name: string, email: string | null, hasPersonalCalendar: boolean, staffAccountId: number | null]

/**
 * The order of the tuple is the contract here: swapped values of the same type would go unnoticed.
 */
const trainerBody = ([name, email, personal_calendar, connectable_id]: TrainerValues) => ({
  name,
  email,
  personal_calendar,
  connectable_id,
})

export const useTrainers = defineStore('trainers', () => ({
  async getTrainers([withHidden]: [withHidden: boolean]): Answer<{
    trainers: Trainer[]
    event_calendars: EventCalendar[]
  }> {
    const answer = await http.get('api/v2/manager/trainers' + (withHidden ? '?with_hidden=1' : ''))
    const deleted: Trainer['user'] = { name: '-', email: null }
    // A trainer can come without a user, and screens read `user.name`. The trainer is copied, so
    // the received object stays as it was.
    const trainers = answer.data.trainers.map((trainer: Trainer) => ({ ...trainer, user: trainer.user ?? deleted }))
    return { ...answer, data: { ...answer.data, trainers } }
  },

  storeTrainer: (values: TrainerValues): Answer<Messages> => http.post('api/v2/owner/trainers', trainerBody(values)),

  // The id is taken off the front, which leaves the values in the order `trainerBody` reads.
  updateTrainer: ([id, ...values]: [id: number, ...TrainerValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/trainers/${id}`, trainerBody(values)),

  deleteTrainer: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/trainers/${id}`),
}))

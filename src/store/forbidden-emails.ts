/*
 * Lists, adds, changes and removes the e-mail addresses that are barred from booking events,
 * reservations or both.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'

type Booking = 'events' | 'reservations'

/** An address that may not book. */
export interface ForbiddenEmail {
  id: number
  email: string
  forbidden_for: Booking[]
}

export const useForbiddenEmails = defineStore('forbidden-emails', () => ({
  // The pattern names `forbidden_for` as an empty list for the entries, in keeping with the type,
  // where that list is required.
  getForbiddenEmails: (): Answer<{ forbidden_emails: ForbiddenEmail[] }> =>
    completed(http.get('api/v2/owner/forbidden-emails'), { forbidden_emails: [{ forbidden_for: [] }] }),

  storeForbiddenEmail: ([email, forbidden_for]: [email: string, forbiddenFor: Booking[]]): Answer<Messages> =>
    http.post('api/v2/owner/forbidden-emails', { email, forbidden_for }),

  // Address and bookings go out together, so changing one means passing the current value of the
  // other.
  updateForbiddenEmail: ([id, email, forbidden_for]: [
    id: number,
    email: string,
    forbiddenFor: Booking[],
  ]): Answer<Messages> => http.put(path`api/v2/owner/forbidden-emails/${id}`, { email, forbidden_for }),

  deleteForbiddenEmail: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/forbidden-emails/${id}`),
}))

/*
 * Lists, adds, changes and deletes notes on the service. The store keeps no copy, so a caller that
 * shows notes has to refresh its own list after a change.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'

/** What staff tell each other, or note on a client. */
export interface Note {
  id: number
  body: string
  updated_at: string
}

export const useNotes = defineStore('notes', () => ({
  getNotes: (): Answer<{ notes: Note[] }> => completed(http.get('api/v2/manager/notes'), { notes: [{ body: '' }] }),

  storeNote: ([body]: [body: string]): Answer<Messages> => http.post('api/v2/manager/notes', { body }),

  // The id goes into the address, and only the text into the body.
  updateNote: ([id, body]: [id: number, body: string]): Answer<Messages> =>
    http.put(path`api/v2/manager/notes/${id}`, { body }),

  deleteNote: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/manager/notes/${id}`),
}))

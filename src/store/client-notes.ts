/*
 * Reads and changes the notes of one client, keeping nothing in the store, so callers must fetch
 * the list again to see a change.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { Note } from './notes'

export const useClientNotes = defineStore('client-notes', () => ({
  getNotes: ([clientId]: [clientId: number]): Answer<{ notes: Note[] }> =>
    completed(http.get(path`api/v2/manager/clients/${clientId}/notes`), { notes: [{ body: '' }] }),

  storeNote: ([clientId, body]: [clientId: number, body: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/notes`, { body }),

  // Both ids are plain numbers, so the compiler accepts them swapped; the client comes first, then
  // the note.
  updateNote: ([clientId, noteId, body]: [clientId: number, noteId: number, body: string]): Answer<Messages> =>
    http.put(path`api/v2/manager/clients/${clientId}/notes/${noteId}`, { body }),

  deleteNote: ([clientId, noteId]: [clientId: number, noteId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${clientId}/notes/${noteId}`),
}))

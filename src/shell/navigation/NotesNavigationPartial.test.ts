/*
 * Runs the notes menu against a small service that keeps its notes in `notes`, so the tests can
 * compare what is stored with what the fields show. Before each test the service is set up, the
 * component mounted and the menu opened, in this order. `type` and `press` then act on the
 * document as a user does, and wait for the answers. Fields are counted from the top, with the one
 * for a new note at the end.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { fakeService, type Request } from '@/../tests/fakeService'
import NotesNavigationPartial from './NotesNavigationPartial.vue'

const updated_at = '2026-05-04 12:30:00'
let notes: { id: number; body: string | null; updated_at: string }[]
let sent: Request[]
/** Holds back the next answer to a new note. */
let saved: Promise<void> | undefined

const bodyOf = ({ body }: Request) => (body as { body: string }).body
/**
 * Vuetify measures a growing text area by a readonly copy of it, which must not count as a note.
 */
const fields = () => [...document.querySelectorAll<HTMLTextAreaElement>('.notes textarea:not([readonly])')]
const texts = () => fields().map(({ value }) => value)
const button = (name: string) =>
  [...document.querySelectorAll('button')].find((one) =>
    [one.textContent, one.getAttribute('aria-label')].includes(name),
  )

async function type(index: number, text: string) {
  fields()[index]!.value = text
  fields()[index]!.dispatchEvent(new Event('input'))
  await flushPromises()
}

async function press(name: string) {
  button(name)!.click()
  await flushPromises()
}

beforeEach(async () => {
  saved = undefined
  notes = [
    { id: 1, body: 'Towels', updated_at },
    { id: 2, body: 'Treadmill', updated_at },
  ]
  sent = fakeService({
    'GET api/v2/manager/notes': () => ({ data: { notes: notes.map((note) => ({ ...note })) } }),
    'PUT api/v2/manager/notes/1': (request) => {
      // Once note 1 has been taken out, note 2 stands first, and the update is answered as for a
      // missing note.
      if (notes[0]!.id !== 1) return { status: 404 }
      // An emptied note is stored as null, so the screen gets back something other than the empty
      // text it sent.
      notes[0]!.body = bodyOf(request) || null
      return {}
    },
    'POST api/v2/manager/notes': async (request) => {
      // This passes at once unless a test has put a promise into `saved`.
      await saved
      if (bodyOf(request) === 'refused') return { status: 422 }
      notes.push({ id: 3, body: bodyOf(request), updated_at })
      return {}
    },
    'DELETE api/v2/manager/notes/1': () => (notes.shift(), {}),
  })
  mount(NotesNavigationPartial, { attachTo: document.body })
  await flushPromises()
  // The button carries the number of notes in its name, and opens the menu.
  await press('Notes: 2')
})

it('keeps what is typed in one note while another is saved', async () => {
  await type(1, 'Treadmill works')
  await type(0, 'Towels: second shelf')
  await press('Update')
  expect(notes[0]!.body).toBe('Towels: second shelf')
  // Saving the first note must not overwrite the unsaved text of the second. The empty text is the
  // field for a new note.
  expect(texts()).toEqual(['Towels: second shelf', 'Treadmill works', ''])

  // Typing the stored text again leaves nothing to save, so the button goes away.
  await type(1, 'Treadmill')
  expect(button('Update')).toBeUndefined()
})

it('takes a note that was emptied for saved, also when the service keeps no text of it', async () => {
  await type(0, '')
  await press('Update')
  expect(notes[0]!.body).toBeNull()
  expect(button('Update')).toBeUndefined()
})

it('keeps what is typed in a note that a colleague has deleted', async () => {
  await type(0, 'Towels: second shelf')
  // The note disappears from the service only; the screen learns of it by the 404 when it saves.
  notes.shift()
  await press('Update')
  // The orphaned text keeps a field of its own after the remaining note, and the field for a new
  // note stays empty.
  expect(texts()).toEqual(['Treadmill', 'Towels: second shelf', ''])
})

it('adds a note of at least two characters, and keeps the text of a refused one', async () => {
  await type(2, 'x')
  expect(button('Save')!.disabled).toBe(true)
  await type(2, 'refused')
  await press('Save')
  // There is no empty field after the refused text, since it still stands in the field for a new
  // note.
  expect(texts()).toEqual(['Towels', 'Treadmill', 'refused'])
  await type(2, 'Watch found')
  await press('Save')
  expect(texts()).toEqual(['Towels', 'Treadmill', 'Watch found', ''])
})

it('keeps an unfinished note while the menu is closed, and the next one while the former is saved', async () => {
  await type(2, 'Watch')
  await press('Close')
  // The name still says two, as an unfinished note isn't counted.
  await press('Notes: 2')
  expect(texts()).toEqual(['Towels', 'Treadmill', 'Watch'])

  let finish = () => {}
  // The promise runs its function at once, so `finish` can already release the answer when "Save"
  // is pressed.
  saved = new Promise((resolve) => (finish = resolve))
  await press('Save')
  // While "Watch" is on its way, index 2 is still the field for a new note. Afterwards "Watch" is
  // the third note, and "Umbrella" has moved to index 3.
  await type(2, 'Umbrella')
  finish()
  await flushPromises()
  expect(texts()).toEqual(['Towels', 'Treadmill', 'Watch', 'Umbrella'])
})

it('deletes a note after asking, with what is typed there', async () => {
  await type(0, 'Towels: second shelf')
  await press('Delete')
  expect(document.querySelector('.v-dialog')!.textContent).toContain('04.05.2026 12:30')
  expect(sent.some(({ call }) => call.startsWith('DELETE'))).toBe(false)
  await press('Confirm removal')
  // Here the typed text goes with its note, unlike when a colleague has deleted it.
  expect(texts()).toEqual(['Treadmill', ''])
})

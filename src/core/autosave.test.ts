import { AxiosError, type AxiosResponse } from 'axios'
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import { useAutosave } from './autosave'
import { bus } from '@/platform/bus'
import { useBackup } from '@/store/backup'

interface Sent {
  value: string
  finish: () => void
  fail: (error?: Error) => void
}

/** Fields as a screen has them, and what they sent. */
function screen(fields: number, options = {}) {
  vi.useFakeTimers()
  const sent: Sent[] = []
  const stored = shallowRef({ note: 'old' })
  const save = (value: string) =>
    new Promise<void>((resolve, reject) => {
      sent.push({ value, finish: resolve, fail: (error = new Error('down')) => reject(error) })
    })
  const scope = effectScope()
  const build = () => useAutosave({ source: () => stored.value.note, save, ...options })
  const built = scope.run(() => Array.from({ length: fields }, build))!
  return { fields: built, sent, stored, scope, values: () => sent.map(({ value }) => value) }
}

const answer = (status: number) => new AxiosError('', '', undefined, null, { status, data: {} } as AxiosResponse)
const settle = () => vi.advanceTimersByTimeAsync(0)

it('sends the whole text after a pause in typing, and each field on its own', async () => {
  const { fields, values } = screen(2)
  const [note, other] = fields as [(typeof fields)[0], (typeof fields)[0]]
  note.value = 'c'
  await vi.advanceTimersByTimeAsync(300)
  other.value = 'x'
  note.value = 'cash'
  await vi.advanceTimersByTimeAsync(499)
  expect(values()).toEqual([])
  await vi.advanceTimersByTimeAsync(301)
  expect(values().sort()).toEqual(['cash', 'x'])
})

it('sends a waiting value when the screen closes, and sends it only once', async () => {
  const { fields, values, scope } = screen(2)
  fields[0]!.value = 'cash'
  scope.stop()
  await vi.advanceTimersByTimeAsync(1000)
  expect(values()).toEqual(['cash'])
})

it('never lets a slow older value overtake the newest', async () => {
  const { fields, sent, values } = screen(1)
  const note = fields[0]!
  note.value = 'a'
  await vi.advanceTimersByTimeAsync(500)
  note.value = 'ab'
  await vi.advanceTimersByTimeAsync(500)
  expect(values()).toEqual(['a'])
  sent[0]!.finish()
  await settle()
  expect([values(), note.state]).toEqual([['a', 'ab'], 'saving'])
  sent[1]!.finish()
  await settle()
  expect(note.state).toBe('saved')
})

it('keeps a value that could not be saved, also when the record is loaded again, and sends it only when asked', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { fields, sent, stored, values, scope } = screen(1)
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const note = fields[0]!
  note.value = 'typed'
  await vi.advanceTimersByTimeAsync(500)
  sent[0]!.fail()
  await settle()
  stored.value = { note: 'loaded again' }
  await nextTick()
  expect([note.value, note.state, told.mock.calls.length]).toEqual(['typed', 'failed', 1])

  note.send()
  await settle()
  sent[1]!.finish()
  await settle()
  stored.value = { note: 'changed by a colleague' }
  await nextTick()
  expect([note.value, note.state]).toEqual(['changed by a colleague', 'saved'])
  scope.stop()
  expect(values()).toEqual(['typed', 'typed'])
})

it.each([
  ['was refused', 422, 'old', 'old'],
  ['had arrived after all', 599, 'typed', 'typed'],
])('shows the stored value after a reload when the typed one %s', async (_, status, reloaded, shown) => {
  const { fields, sent, stored } = screen(1)
  const note = fields[0]!
  note.value = 'typed'
  await vi.advanceTimersByTimeAsync(500)
  sent[0]!.fail(answer(status))
  await settle()
  expect([note.value, note.state]).toEqual(['typed', 'failed'])
  stored.value = { note: reloaded }
  await nextTick()
  expect([note.value, note.state]).toEqual([shown, undefined])
})

it('sends a waiting value before the page closes, also when an older one is still on its way', async () => {
  const { fields, values } = screen(1)
  fields[0]!.value = 'a'
  await vi.advanceTimersByTimeAsync(500)
  fields[0]!.value = 'ab'
  dispatchEvent(new Event('pagehide'))
  await settle()
  expect(values()).toEqual(['a', 'ab'])
})

it('with `insists`, sends a value again after an outage, and keeps a refused one on the screen', async () => {
  const { fields, sent, stored, values } = screen(1, { insists: true })
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const count = fields[0]!
  count.value = '12'
  await vi.advanceTimersByTimeAsync(500)
  useBackup().serverStatus = 503
  sent[0]!.fail(answer(503))
  await vi.advanceTimersByTimeAsync(60_000)
  expect([values(), count.state]).toEqual([['12'], 'failed'])

  useBackup().serverStatus = 200
  await settle()
  expect(values()).toEqual(['12', '12'])
  sent[1]!.fail(answer(422))
  await settle()
  stored.value = { note: 'loaded again' }
  await vi.advanceTimersByTimeAsync(60_000)
  expect([count.value, count.state, values().length, told.mock.calls.length]).toEqual(['12', 'failed', 2, 0])
})

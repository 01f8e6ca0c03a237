/*
 * Checks how a form keeps typed values apart from those of the loaded record, through reloads,
 * saves and refusals. Most tests change `form.values`, replace the record behind `source` or
 * settle a save by hand, and then compare the values, the `changed` flag and what `save` was
 * given. The form works on copies, so the shared records here must stay as they are. A reload
 * reaches the form through a watcher, so a test that replaces the record has to let it run before
 * it looks.
 */
import { AxiosError } from 'axios'
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'

import { bus } from '@/platform/bus'
import { useForm } from './form'

interface Gym {
  name: string
  city: string
  days: string[]
}
const blank: Gym = { name: '', city: '', days: [] }
const ironVole: Gym = { name: 'Iron Vole', city: 'Košice', days: ['Monday'] }

it('saves nothing that was not loaded', async () => {
  const save = vi.fn(async () => {})
  const record = shallowRef<Gym>()
  const form = useForm(blank, { source: () => record.value, save })
  form.values.name = 'Typed too early'
  // `source` gives undefined, so `save` resolves with false before any request.
  expect([form.loaded, await form.save()]).toEqual([false, false])
  expect(save).not.toHaveBeenCalled()
})

it('keeps what a person typed when the record is loaded again, and takes over the rest', async () => {
  const record = shallowRef<Gym | undefined>(ironVole)
  const form = useForm(blank, { source: () => record.value, save: async () => {} })
  expect(form.changed).toBe(false)

  form.values.days.push('Friday')
  record.value = { name: 'Iron Vole II', city: 'Prešov', days: ['Monday'] }
  await nextTick()
  // Name and city were untouched and follow the reload. In the list, 'Friday' is kept as the
  // person's own addition to 'Monday'.
  expect(form.values).toEqual({ name: 'Iron Vole II', city: 'Prešov', days: ['Monday', 'Friday'] })
  expect([form.changed, ironVole.days]).toEqual([true, ['Monday']])

  form.values.days.pop()
  // `changed` compares values, so undoing the edit by hand clears it.
  expect(form.changed).toBe(false)

  // Another record comes: nothing of this one may end up in it.
  form.values.name = 'Typed'
  record.value = undefined
  // The watcher has to see the undefined, which resets the form. Without this tick it would go
  // straight to the next record and merge 'Typed' into it.
  await nextTick()
  record.value = ironVole
  await nextTick()
  expect(form.values).toEqual(ironVole)
})

it('sends one request for two presses, and keeps what is typed while it runs', async () => {
  let finish = () => {}
  const save = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)))
  const form = useForm(blank, { source: () => ironVole, save })
  form.values.name = 'New'
  const saved = Promise.all([form.save(), form.save()])
  expect(form.saving).toBe(true)
  // The values to send were copied before this, so 'Prešov' is missing from the call and still
  // counts as changed after the save.
  form.values.city = 'Prešov'
  finish()
  expect(await saved).toEqual([true, false])
  expect(save.mock.calls).toEqual([[{ ...ironVole, name: 'New' }]])
  expect([form.saving, form.changed, form.values.name]).toEqual([false, true, 'New'])
})

it('is blank for the next new record, but for what was typed while the former one was saved', async () => {
  let finish = () => {}
  const form = useForm(blank, { save: () => new Promise<void>((resolve) => (finish = resolve)) })
  Object.assign(form.values, { name: 'Iron Vole', city: 'Košice' })
  const saved = form.save()
  form.values.name = 'Second'
  finish()
  await saved
  // After the save only the name differs from what was stored, so 'Second' survives, while
  // 'Košice' gives way to the blank city.
  form.startNext()
  expect([form.values, form.changed]).toEqual([{ name: 'Second', city: '', days: [] }, true])
})

it('keeps the input of a refused save and tells the failure', async () => {
  // A plain Error counts as a fault in the client, which tellFailure also logs.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const form = useForm(blank, { save: () => Promise.reject(new Error('refused')) })
  form.values.name = 'Typed'
  expect(await form.save()).toBe(false)
  await flushPromises()
  expect([form.values.name, form.changed, form.saving]).toEqual(['Typed', true, false])
  expect(told).toHaveBeenCalledOnce()
})

it('shows at its field what the service refused, until the field changes', async () => {
  // One message comes as a list and the other as a bare string; the form gives lists for both.
  const errors = { name: ['Taken already'], city: 'Unknown' }
  const refusal = new AxiosError('', '', undefined, null, { status: 422, data: { errors } } as never)
  const form = useForm(blank, { save: () => Promise.reject(refusal) })
  await form.save()
  expect([form.field('name').errorMessages, form.field('city').errorMessages]).toEqual([['Taken already'], ['Unknown']])
  form.field('name')['onUpdate:modelValue']('Other')
  expect([form.values.name, form.field('name').errorMessages, form.field('city').errorMessages]).toEqual([
    'Other',
    [],
    ['Unknown'],
  ])
})

it('loads the record once more before it saves all of it, so that it undoes no change of a colleague', async () => {
  const record = shallowRef({ ...ironVole, days: ['Monday', 'Friday'] })
  const save = vi.fn(async () => {})
  let answer: () => Promise<unknown> = async () =>
    (record.value = { name: 'Renamed meanwhile', city: 'Prešov', days: ['Friday'] })
  // `answer` is read at each call, so that replacing it below makes the second renewal fail.
  const renew = { load: () => {}, renew: () => answer() }
  const form = useForm(blank, { source: () => record.value, save, renew })
  form.values.name = 'Typed'
  form.values.days.push('Sunday')
  await form.save()
  // The typed name wins, the city is the colleague's, and the list has lost 'Monday' as the
  // colleague wanted but gained 'Sunday'.
  expect(save.mock.calls).toEqual([[{ name: 'Typed', city: 'Prešov', days: ['Friday', 'Sunday'] }]])

  vi.spyOn(console, 'error').mockImplementation(() => {})
  answer = () => Promise.reject(new Error('no answer'))
  // The count stays at 1: a failed renewal ends the save before anything is sent.
  expect([await form.save(), save.mock.calls.length]).toEqual([false, 1])
})

it('adds nothing twice when the first try may have gone through', async () => {
  vi.useFakeTimers()
  // A PUT that has left and got a 504 may have been carried out, which puts the form in doubt.
  const lost = new AxiosError('', '', { method: 'put', hasLeft: true } as never, null, { status: 504 } as never)
  const days = [{ from: '08:00' }]
  const record = shallowRef({ days })
  const save = vi.fn<(values: unknown) => Promise<unknown>>(() => Promise.reject(lost))
  const form = useForm({ days }, { source: () => record.value, save })
  form.values.days.push({ from: '18:00' })
  await form.save()
  // The service now holds the added entry, written as '18:00:00'. Merged as usual, it would look
  // like a colleague's entry beside the typed '18:00', so a form in doubt keeps its changed fields
  // as they are.
  record.value = { days: [...days, { from: '18:00:00' }] }
  await vi.runAllTimersAsync()
  await form.save()
  expect(save.mock.calls[1]).toEqual(save.mock.calls[0])
})

import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { fakeService, type Reply } from '@/../tests/fakeService'
import { isChanged, save, useCorrections, type CorrectedHour } from './corrections'

const hour = (): CorrectedHour => ({
  id: 2026122007,
  created_at: '2026-12-20 07:00:00',
  men: 4,
  women: 1,
  men_clients: 9,
  women_clients: 8,
  men_edited: 6,
  women_edited: 1,
  saving: false,
})
const CALL = 'PUT api/v2/owner/stats/non-clients-attendance/2026122007'

it('counts as saved what was sent, and not what was changed meanwhile', async () => {
  let answer!: (reply: Reply) => void
  const sent = fakeService({ [CALL]: () => new Promise<Reply>((resolve) => (answer = resolve)) })
  const row = hour()
  const saving = save(row)
  await flushPromises()
  row.men_edited++
  answer({})
  await saving
  expect(sent[0]!.body).toEqual({ men: 6, women: 1 })
  expect(row).toMatchObject({ men: 6, men_edited: 7, saving: false })
  expect(isChanged(row)).toBe(true)
})

it('keeps a correction that was refused', async () => {
  fakeService({ [CALL]: { status: 422 } })
  const row = hour()
  await expect(save(row)).rejects.toThrow()
  expect(row).toEqual(hour())
})

it('takes over the count that another owner has corrected, beside one that is being corrected', async () => {
  const loaded = shallowRef([hour()])
  const corrections = useCorrections(() => loaded.value)
  corrections.rows[0]!.men_edited = 7
  loaded.value = [{ ...hour(), women: 3 }]
  await nextTick()
  expect(corrections.rows[0]).toMatchObject({ men_edited: 7, women_edited: 3 })
})

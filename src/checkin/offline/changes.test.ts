import { expect, it, vi } from 'vitest'
import { backup } from '@/core/database'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { getNote, saveNote } from './changes'

it('shows what was written down in an outage only in its own gym', async () => {
  const database = new Map<string, unknown>()
  vi.spyOn(backup, 'get').mockImplementation(async (key) => database.get(key) as undefined)
  vi.spyOn(backup, 'set').mockImplementation(async (key, value) => void database.set(key, value))
  vi.spyOn(backup, 'change').mockImplementation(async (key, change) => void database.set(key, change(undefined)))
  const open = (id: number) => (useRoot().myGym = { id } as Gym)
  open(1)
  await saveNote('Anna paid')
  open(2)
  expect(await getNote()).toBe('')
  open(1)
  expect(await getNote()).toBe('Anna paid')
})

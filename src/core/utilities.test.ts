import { expect, it, vi } from 'vitest'
import { copyToClipboard, getUniqueKeyLengthFromArray, randomString } from './utilities'

it('tells whether a text was copied', async () => {
  const writeText = vi.fn().mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('not allowed'))
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue({ writeText } as unknown as Clipboard)
  expect(await copyToClipboard('anna@mail.example')).toBe(true)
  expect(await copyToClipboard('anna@mail.example')).toBe(false)
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as unknown as Clipboard)
  expect(await copyToClipboard('anna@mail.example')).toBe(false)
})

it('makes texts of the length asked for', () => {
  expect(randomString(0)).toBe('')
  expect(randomString(40)).toMatch(/^[A-Za-z0-9]{40}$/)
})

it('counts different values', () => {
  expect(getUniqueKeyLengthFromArray([{ day: 1 }, { day: 1 }, { day: 2 }], 'day')).toBe(2)
  expect(getUniqueKeyLengthFromArray<{ day: number }>(undefined, 'day')).toBe(0)
})

import { expect, it, vi } from 'vitest'
import { copyToClipboard, getUniqueKeyLengthFromArray, isSameChoice, randomString } from './utilities'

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

it.each([
  [true, [1, '1', true], [0, '0', false, '', null, undefined, 2, 'on', [1]]],
  ['1', [1, '1', true], [0, '01', '1.00', '', null, undefined, [1], { id: 1 }]],
  [20, [20, '20', '20.00'], [true, '', '20%', null, [20]]],
  [0, [0, '0', false], ['', null, undefined, [], {}]],
  [null, [null], [0, '0', '', false, undefined, 'null', {}]],
  ['', [''], [0, '0', null, false, undefined, []]],
  [{ id: 1 }, [{ id: 1 }], [1, '1', true, { id: 2 }, null, '[object Object]']],
])('takes for the same choice as %j: %j', (choice, same, different) => {
  expect([...same, ...different].filter((value) => isSameChoice(value, choice))).toEqual(same)
  expect([...same, ...different].filter((value) => isSameChoice(choice, value))).toEqual(same)
})

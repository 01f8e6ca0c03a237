import { expect, it } from 'vitest'
import { totp } from './totp'

it.each([
  [59, '287082'],
  [1111111109, '081804'],
  [1234567890, '005924'],
  [20000000000, '353130'],
])('gives the published code of second %i', async (seconds, code) =>
  expect(await totp('GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ', seconds)).toBe(code),
)

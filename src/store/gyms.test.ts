/*
 * Checks that the company request's address ends in a bare slash without a type, and in the type
 * when given.
 */
import { expect, it } from 'vitest'
import { requestOf } from '../../tests/fakeService'
import { useGyms } from './gyms'

it('asks for the billing company without a type', async () => {
  const path = 'GET api/v2/owner/billing-information/company/'
  expect((await requestOf(() => useGyms().getCompany([]))).call).toBe(path)
  expect((await requestOf(() => useGyms().getCompany(['shipping']))).call).toBe(`${path}shipping`)
})

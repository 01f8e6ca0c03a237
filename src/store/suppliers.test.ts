/*
 * Checks that updating from a partial form sends null as null but sends no key for a field that
 * the form lacks.
 */
import { expect, it } from 'vitest'
import { valuesOf } from '@/platform/http'
import { requestOf } from '../../tests/fakeService'
import { supplierKeys, useSuppliers, type SupplierBody } from './suppliers'

it('writes the values of a form under their keys, and leaves out what is absent', async () => {
  // The cast is needed because keys such as `tax_id` are missing.
  const form = { company_name: 'Otter Drinks', owner: null, city: 'Košice' } as SupplierBody
  expect(await requestOf(() => useSuppliers().updateSupplier([7, ...valuesOf(supplierKeys, form)]))).toEqual({
    call: 'PUT api/v2/owner/warehouse/suppliers/7',
    body: { company_name: 'Otter Drinks', owner: null, city: 'Košice' },
  })
})

/*
 * Checks that the two printed reports of the orders tab ask for the same days, visibility and
 * pending payments as the filter they are given.
 */
import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { requestOf } from '../../../tests/fakeService'
import { useExports } from './useExports'
import type { AskedSales } from './useSalesFilter'

it.each(['sales_report', 'total_sales_plus_vat'])('prints "%s" of what the list shows', async (name) => {
  const filter = { from: '2026-12-01', to: '2026-12-31', visibility: 'all', pending: true } as AskedSales
  // The scope owns the composable's computed value, as no component is mounted here.
  const { entries } = effectScope().run(() =>
    useExports(
      () => 'orders-list',
      () => filter,
    ),
  )!
  const { print } = entries.value.find(({ text }) => text === name)!
  const shown = { date_from: '2026-12-01', date_to: '2026-12-31', no_sale_evidence: 'all', only_unpaid_dotypay: true }
  expect((await requestOf(print!)).body).toMatchObject(shown)
})

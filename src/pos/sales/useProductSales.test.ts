/*
 * Follows one mounted list through a sale, a turn of the page and a change of days, and checks
 * when the sums are asked for again. The fake service sends `total` with page 1 only, so the sums
 * beside page 3 must come from an extra request.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { shallowReactive } from 'vue'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import { useProductSales } from './useProductSales'
import type { ListProps } from './useSalesFilter'

it('leaves readers on their page when something is sold meanwhile, and shows the new total', async () => {
  let total = 100
  const path = 'POST api/v2/manager/warehouse/products/sales?page='
  const sent = fakeService({
    // A function, so that each request reads the present value of `total`.
    [`${path}1`]: () => ({ data: { sales: [], categories: [], total_items: 60, total } }),
    [`${path}3`]: { data: { sales: [{ id: 7 }], categories: [], total_items: 60 } },
  })
  const turn = vi.fn()
  const filter = { from: '2026-12-01', to: '2026-12-23', count: 20, page: 3 } as ListProps['filter']
  const props = shallowReactive({ filter, table: { 'onUpdate:page': turn } as unknown as ListProps['table'] })
  let list!: ReturnType<typeof useProductSales>
  mount({ setup: () => ((list = useProductSales(props)), () => null) })
  await flushPromises()
  expect(list.data!.sums.total).toBe(100)

  total = 104.5
  bus.emit('reloadOrdersSales')
  await flushPromises()
  expect(list.data).toMatchObject({ sales: [{ id: 7 }], sums: { total: 104.5 } })
  expect(turn).not.toHaveBeenCalled()

  // Turning the page asks for no sums again.
  sent.length = 0
  props.filter = { ...filter, page: 1 }
  await flushPromises()
  props.filter = filter
  await flushPromises()
  // The last character of a call is its page. Back on page 3 the sums of page 1 are still at hand,
  // so no second request for page 1 follows.
  expect(sent.map(({ call }) => call.at(-1))).toEqual(['1', '3'])

  // Other days have other sums.
  total = 7
  props.filter = { ...filter, from: '2026-12-20' }
  await flushPromises()
  expect(list.data!.sums.total).toBe(7)
})

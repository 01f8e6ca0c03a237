import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Order } from '@/store/orders'
import { fakeService } from '../../../tests/fakeService'
import OrderQuestions from './OrderQuestions.vue'
import { useOrderChanges } from './useOrderChanges'

it.each([
  ['returns the goods of a deleted sale to the stock', 0, 1],
  ['returns none of a hidden one, whose goods never left it', 1, 0],
])('%s', async (_, no_sale_evidence, reverse_stock_status) => {
  const sent = fakeService({ 'POST api/v2/owner/orders/7/delete': {} })
  const changes = useOrderChanges(async () => {})
  mount(OrderQuestions, { props: { changes, sendsEmail: false }, attachTo: document.body })
  changes.deletion.ask({ id: 7, no_sale_evidence } as Order)
  await flushPromises()
  await new DOMWrapper(document.body).get('.v-card-actions .text-error, .v-card-actions .bg-error').trigger('click')
  await flushPromises()
  expect(sent.map(({ body }) => body)).toEqual([{ reverse_stock_status }])
})

import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import ClientArrearPartial from './ClientArrearPartial.vue'

it('shows a debt as paid once it is marked, and tells the page around it', async () => {
  vi.useFakeTimers()
  const debt = { id: 3, title: 'Towel', amount: 5, paid_at: null as string | null, note: null }
  fakeService({
    'GET api/v2/manager/clients/5/arrears': () => ({ data: { arrears: [{ ...debt }] } }),
    'PUT api/v2/manager/clients/5/arrears/3': () => {
      debt.paid_at = '2026-12-21 08:00:00'
      return {}
    },
  })
  const told = vi.fn()
  bus.on('arrearPaid', told)
  const card = mount(ClientArrearPartial, { props: { clientId: 5 }, global: { stubs: ['router-link'] } })
  await flushPromises()
  expect(card.text()).toContain('Unpaid')
  await card.get('.v-switch input').setValue(true)
  await vi.advanceTimersByTimeAsync(1000)
  await flushPromises()
  expect(card.text()).toContain('21.12.2026 08:00')
  expect(told).toHaveBeenCalledOnce()
})

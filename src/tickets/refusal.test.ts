import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import type { Ticket } from '@/store/client-tickets'
import type { MembershipPayment } from '@/store/ticket-memberships'
import { fakeService } from '../../tests/fakeService'
import PauseMenu from './PauseMenu.vue'
import PaymentEdit from './PaymentEdit.vue'

const ticket = { id: 1, credit: 9, activates_at: null } as Ticket
const payment = { id: 1, amount: 49, payment_at: '2026-12-21 00:00:00' } as MembershipPayment
const pauseMenu = () => mount(PauseMenu, { props: { clientId: 3, ticket, pauseTo: '2026-12-29' } })
const paymentEdit = () => mount(PaymentEdit, { props: { clientId: 3, payment, parameter: 'amount' } })

it.each([
  ['a pause', pauseMenu, 'POST api/v2/manager/clients/3/tickets/1/pause', 'initItems'],
  [
    'an instalment',
    paymentEdit,
    'PUT api/v2/owner/clients/3/membership-payments/1/update-payment',
    'reloadMembershipPayments',
  ],
] as const)(
  'the list loads again when the service refuses %s: a colleague was quicker',
  async (_, open, call, event) => {
    fakeService({ [call]: { status: 422 } })
    const reload = vi.fn()
    bus.on(event, reload)
    await open().get('button').trigger('click')
    await flushPromises()
    document.querySelector<HTMLElement>('.v-menu .bg-primary')!.click()
    await flushPromises()
    expect(reload).toHaveBeenCalledOnce()
  },
)

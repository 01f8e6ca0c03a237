/*
 * Drives the status dialog of a Wordline payment through bus events, with a fake service behind it
 * and a user whose gym counts in euros. Payment 7 goes from an unknown end to a failure and on to
 * a repetition; then the end of payment 8 must leave the dialog alone. Each step builds on the
 * state that the one before has left, so their order matters.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { currentAlert } from '@/core/alerts'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import WordlinePaymentStatus from './WordlinePaymentStatus.vue'

const PATH = 'api/v2/manager/wordline-payments/7'

it('names what was paid, and sends a failed payment to the terminal again', async () => {
  useSession().setUser({ id: 1, account: { gym: { id: 1, currency: 'EUR' } } } as User)
  // `askAgain` looks through both lists of sales before it sends anything. Empty lists hold no
  // sale that was paid in another way, so they don't stop the repetition.
  const sent = fakeService({
    'POST api/v2/manager/orders?page=1': { data: { orders: [] } },
    'POST api/v2/manager/tickets/sales?page=1': { data: { sales: [] } },
    [`GET ${PATH}`]: { data: { wordline_payment: { id: 7, status: 'failed' } } },
    // The terminal may be faster than the answer.
    [`POST ${PATH}/repeat`]: () => (bus.emit('showWordlinePaymentStatus', [12.5, 7, 'created']), {}),
  })
  const reloads: string[] = []
  bus.on('*', (event) => /^reload|^init/.test(event) && reloads.push(event))
  mount(WordlinePaymentStatus, { attachTo: document.body })
  await flushPromises()
  const dialog = () => document.querySelector('.payment-dialog.v-overlay--active')
  const repeat = () => [...dialog()!.querySelectorAll('button')].find((one) => one.textContent!.includes('Repeat'))

  bus.emit('hideWordlinePaymentStatus', [12.5, 7, ''])
  await flushPromises()
  expect([dialog()!.textContent, repeat()]).toEqual([expect.stringContaining('Unknown error'), undefined])

  bus.emit('hideWordlinePaymentStatus', [12.5, 7, 'failed'])
  await flushPromises()
  repeat()!.click()
  await flushPromises()
  expect(sent.at(-1)!.call).toBe(`POST ${PATH}/repeat`)
  expect(dialog()!.textContent).toContain('Payment in progress')
  expect(reloads).toContain('initItems')

  // Payment 8 ends while the dialog is still about 7, so its 3.00 goes to an alert.
  bus.emit('hideWordlinePaymentStatus', [3, 8, 'paid'])
  await flushPromises()
  expect(dialog()!.textContent).toContain('Payment in progress 12.50\u00a0€')
  expect(currentAlert.value!.text).toContain('(3.00\u00a0€)')
  // Nothing is awaited after the answer: the reload has to be emitted at once.
  currentAlert.value!.answer(true)
  expect(reloads.at(-1)).toBe('reloadOrdersSales')
})

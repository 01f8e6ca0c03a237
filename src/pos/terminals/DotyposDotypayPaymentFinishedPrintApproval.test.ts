/*
 * Mounts the approval dialog, offers it payments over the bus and presses its real buttons, while
 * a fake service holds each answer back until the test gives it, so that a newer offer can arrive
 * in the middle of a print.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService, type Reply } from '../../../tests/fakeService'
import Approval from './DotyposDotypayPaymentFinishedPrintApproval.vue'

it('prints the payment that it offers, and stays open for a newer or a refused one', async () => {
  let reloads = 0 // the list of sales would offer the same receipt once more
  bus.on('reloadOrdersSales', () => reloads++)
  let reply: (answer: Reply) => void
  const sent = fakeService({
    'POST api/v2/manager/dotypos/print-by-dotypay-payment': () => new Promise((resolve) => (reply = resolve)),
  })
  mount(Approval, { attachTo: document.body })
  const dialog = () => document.querySelector('.v-dialog.v-overlay--active')
  const press = (name: string) => {
    ;[...dialog()!.querySelectorAll('button')].find((one) => one.textContent!.includes(name))!.click()
    return flushPromises()
  }
  const answer = (status: number) => (reply({ status }), flushPromises())

  bus.emit('showDotyposPrintApprovalStatus', [7, 12.5])
  await flushPromises()
  await press('Print receipt')
  // Payment 8 is offered while the request for 7 is still open. The 200 that follows belongs to 7,
  // so it must not close the offer of 8.
  bus.emit('showDotyposPrintApprovalStatus', [8, 3])
  await answer(200)
  expect(dialog()!.textContent).toContain('3.00')

  await press('Print receipt')
  await answer(422)
  expect(dialog()).not.toBeNull()
  await press('Print receipt')
  await answer(200)
  expect(dialog()).toBeNull()
  // One reload for each print that succeeded, 7 and then 8; the 422 adds none.
  expect(reloads).toBe(2)
  expect(sent.map(({ body }) => body)).toEqual([7, 8, 8].map((id) => ({ dotypay_payment_id: id })))
})

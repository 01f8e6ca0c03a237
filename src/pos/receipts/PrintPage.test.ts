/*
 * These tests open the print page with a query in its address and a faked service, then follow it
 * from the request to the closing of its window. `open` replaces `window.print` and
 * `window.close`, so a test decides itself when "afterprint" is sent. Timers are faked as well,
 * because printing starts only after a delay.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { routeLocationKey, type RouteLocationNormalizedLoaded } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import PrintPage from './PrintPage.vue'

const SALE = 'POST api/v2/manager/receipts/order/sale'
const sale = { id: 4, name: 'Monthly', sold_at: '2026-03-05 16:07:09', client_name: 'Eva Malá', discounted_price: 39 }
const answer = { is_vat_payer: '1', gym: { name: 'Iron Vole', currency: 'EUR' }, data: sale }

async function open(query: Record<string, string>, reply: object = { data: answer }, dialog = vi.fn()) {
  vi.useFakeTimers()
  const print = (window.print = dialog)
  const close = vi.spyOn(window, 'close').mockReturnValue()
  const sent = fakeService({ [SALE]: reply })
  const route = { query } as unknown as RouteLocationNormalizedLoaded
  const page = mount(PrintPage, { global: { provide: { [routeLocationKey as symbol]: route } } })
  await flushPromises()
  // The reply must have arrived before this, or there would be no page to print yet.
  vi.runAllTimers()
  return { page, sent, print, close }
}

it.each([
  ['3', 3],
  ['', 1],
  ['0', 0],
])('prints "%s" copies, then closes its window', async (copies, count) => {
  const { page, sent, print, close } = await open({ type: 'client_ticket', id: '7', copies })
  expect(sent[0]!.body).toEqual({ id: '7', type: 'client_ticket' })
  // Each copy names the gym once, and splitting at n names gives n + 1 parts. Missing copies mean
  // one, but "0" really prints none, though the dialog still opens.
  expect(page.text().split('Iron Vole')).toHaveLength(count + 1)
  expect(print).toHaveBeenCalledOnce()
  // Closing earlier could take the window away while the dialog still needs it.
  expect(close).not.toHaveBeenCalled()
  window.dispatchEvent(new Event('afterprint'))
  expect(close).toHaveBeenCalledOnce()
})

it('closes its window also where "afterprint" comes before the dialog, which keeps the window open', async () => {
  const dialog = vi.fn(() => {
    window.dispatchEvent(new Event('afterprint'))
    // Forgets the calls made during the dialog, so the check below counts only the one after
    // `print` has returned.
    vi.mocked(window.close).mockClear() // it was in vain
  })
  const { close } = await open({ type: 'sale', id: '4' }, undefined, dialog)
  expect(close).toHaveBeenCalledOnce()
})

// Only the text "true" counts as yes.
it.each([
  ['true', true],
  ['1', false],
])('names the client only when asked to: "%s"', async (showUserNameOnReceipt, isNamed) => {
  const { page } = await open({ type: 'sale', id: '4', showUserNameOnReceipt })
  expect(page.text().includes('Eva Malá')).toBe(isNamed)
})

it('says that the sale couldn’t be loaded, and prints it after another try', async () => {
  // The first request fails and each later one succeeds.
  const reply = vi.fn().mockReturnValueOnce({ status: 404 }).mockReturnValue({ data: answer })
  const { page, print } = await open({ type: 'sale', id: '4' }, reply)
  expect(page.text()).toContain('An error occurred')
  expect(print).not.toHaveBeenCalled()

  await page.get('button').trigger('click')
  await flushPromises()
  // `open` has already run its timers, so the delay that starts after the second reply must be run
  // here.
  vi.runAllTimers()
  expect(page.text()).toContain('Monthly')
  expect(print).toHaveBeenCalledOnce()
})

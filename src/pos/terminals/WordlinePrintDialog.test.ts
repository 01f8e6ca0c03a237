/*
 * Follows a Wordline receipt from the bus event that offers it, through the choice of copies in
 * the dialog, to the page that prints them. `window.open` is replaced, so printing only leaves an
 * address in `windows`; `printed` mounts the print page with the query of the newest address and
 * reads its text. Dialog and page are thus tested together, without fixing how the query is
 * written.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { routeLocationKey, type RouteLocationNormalizedLoaded } from 'vue-router'
import { bus } from '@/platform/bus'
import TerminalPrintPage from '../receipts/TerminalPrintPage.vue'
import WordlinePrintDialog from './WordlinePrintDialog.vue'

const receipt = (name: string, value: string) => ({ recipient: { name }, value })
/**
 * The leading spaces, the empty line and the tag must all survive as text. If the value were taken
 * for HTML, the tag would be missing from `textContent`.
 */
const merchant = receipt('merchant', '   SALE\n\nTOTAL     12.50  <b>EUR</b>')
const cardholder = receipt('cardholder', 'THANK YOU')
/**
 * Plain objects inherit a property called `constructor`, so a careless lookup by recipient would
 * find something for the last receipt.
 */
const all = { receipts: [merchant, cardholder, receipt('constructor', 'NOBODY')] }

const windows: URL[] = []
beforeEach(() => {
  windows.length = 0
  vi.spyOn(window, 'open').mockImplementation((address) => (windows.push(new URL(address!, location.origin)), window))
  mount(WordlinePrintDialog, { attachTo: document.body })
})

async function open(print_data: object | string) {
  bus.emit('prepareWordlineReceiptPrint', { id: 1, created_at: '', print_data: print_data as string })
  await flushPromises()
}
const shown = () => [...document.querySelectorAll('.v-dialog pre')].map(({ textContent }) => textContent)
const boxes = () => [...document.querySelectorAll<HTMLInputElement>('.v-dialog input')]
async function press(element: HTMLElement) {
  element.click()
  await flushPromises()
}
const button = () => [...document.querySelectorAll<HTMLButtonElement>('.v-dialog .v-card-actions button')].at(-1)!

/** The receipts in the print window that was opened last. */
function printed() {
  const route = { query: Object.fromEntries(windows.at(-1)!.searchParams) } as unknown as RouteLocationNormalizedLoaded
  const page = mount(TerminalPrintPage, { global: { provide: { [routeLocationKey as symbol]: route } } })
  return page.findAll('pre').map(({ element }) => element.textContent)
}

it.each([
  ['an object', all],
  ['its text', JSON.stringify(all)],
])('prints from %s the copies that are wanted', async (_, data) => {
  await open(data)
  expect(shown()).toEqual(['THANK YOU'])
  await press(button())
  expect(printed()).toEqual(['THANK YOU'])

  // The first box is the customer's copy, the only one chosen at the start. Without it nothing is
  // left to print.
  await press(boxes()[0]!)
  expect(button().disabled).toBe(true)
  await press(boxes()[1]!)
  await press(button())
  expect(printed()).toEqual([merchant.value])

  await open(data) // the customer's copy stays turned off
  // The merchant's copy was chosen for the last print, but it starts turned off again.
  expect(boxes().map(({ checked }) => checked)).toEqual([false, false])
})

it('offers a daily closing for the merchant only', async () => {
  await open({ receipts: [merchant] })
  expect([shown(), boxes().length]).toEqual([[merchant.value], 1])
  await press(boxes()[0]!)
  expect(button().disabled).toBe(true)
})

// The third query asks for the merchant's copy, so a missing wish can't be why nothing is printed.
// The fourth has good receipts, but asks for no copy.
it.each([
  {},
  { receipts: '{' },
  { receipts: '[null]', print_merchant: 'true' },
  { receipts: JSON.stringify(all.receipts) },
])('prints nothing for %j', (query) => {
  windows.push(new URL(`?${new URLSearchParams(query as Record<string, string>)}`, location.origin))
  expect(printed()).toEqual([])
})

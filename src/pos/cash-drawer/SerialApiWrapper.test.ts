/*
 * Mounts the cash drawer component over an imitation of the Web Serial API and checks which bytes
 * reach the ports and what the dialog lists. The component is driven from outside: bus events
 * stand for a cash sale and for opening the dialog, and clicks go to buttons in the document. The
 * cases share `granted`, the ports the browser has allowed, which is emptied before each case. It
 * has to be filled before `start` where drawers should be there from the beginning.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import SerialApiWrapper from './SerialApiWrapper.vue'

/** A serial port. Like a real one, it can't be opened twice. */
function port(usbProductId: number, { breaks = false } = {}) {
  const received: number[] = []
  let isOpen = false
  return {
    received,
    writable: null as WritableStream<Uint8Array> | null,
    getInfo: () => ({ usbProductId, usbVendorId: 6790 }),
    async open() {
      if (isOpen) throw new Error('The port is already open')
      isOpen = true
      // Each opening needs a new stream, since the sender closes its writer after the byte and a
      // closed stream takes no more.
      this.writable = new WritableStream({
        write(bytes) {
          if (breaks) throw new Error('The device has been lost')
          received.push(...bytes)
        },
      })
    },
    async close() {
      if (this.writable?.locked) throw new Error('The port is locked')
      isOpen = false
    },
    isClosed: () => !isOpen,
    // Takes out the first port of the list, not necessarily this one, so it suits a list of one.
    forget: async () => void granted.splice(0, 1),
  }
}
let granted: ReturnType<typeof port>[]
const requestPort = vi.fn()

beforeEach(() => {
  granted = []
  Object.assign(navigator, { serial: { getPorts: async () => [...granted], requestPort } })
  useRoot().gymSettings = { warehouse: 1 }
})

async function start() {
  mount(SerialApiWrapper, { attachTo: document.body, global: { stubs: ['router-link'] } })
  await flushPromises()
}
async function sellForCash() {
  bus.emit('openConnectedCashDrawer')
  await flushPromises()
}
async function press(name: string) {
  const buttons = [...document.querySelectorAll<HTMLElement>('.v-dialog button')]
  buttons
    .find((one) => [one.ariaLabel, one.getAttribute('aria-label'), one.textContent?.trim()].includes(name))!
    .click()
  await flushPromises()
}

it('opens every drawer at every sale, also when another one is broken', async () => {
  granted = [port(1, { breaks: true }), port(2), port(3)]
  await start()
  await sellForCash()
  await sellForCash()
  expect(granted.map(({ received }) => received)).toEqual([[], [1, 1], [1, 1]])
  // The broken port has to be closed too, although its write failed: a port left open would refuse
  // the next sale.
  expect(granted.every((one) => one.isClosed())).toBe(true)
})

it('opens no drawer when the gym has its warehouse turned off', async () => {
  granted = [port(1)]
  useRoot().gymSettings = {}
  await start()
  await sellForCash()
  expect(granted[0]!.received).toEqual([])
})

it('lists a drawer as soon as it is chosen, until it is removed', async () => {
  await start()
  bus.emit('showCashRegisterDrawerConnect')
  await flushPromises()
  // The browser rejects the request when nobody picks a port. The button has to work again
  // afterwards.
  requestPort.mockRejectedValueOnce(new Error('No port selected'))
  await press('Scan for connectable devices')
  // `push` gives the new length of the list, not a port, so the dialog can learn of the drawer
  // only by asking for the granted ports again.
  requestPort.mockImplementationOnce(async () => granted.push(port(29987)))
  await press('Scan for connectable devices')
  expect(document.querySelector('.v-dialog')!.textContent).toContain('PID 29987')
  await press('Delete')
  expect(document.querySelector('.v-dialog')!.textContent).not.toContain('PID')
})

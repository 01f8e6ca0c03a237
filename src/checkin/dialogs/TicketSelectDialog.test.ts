import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { fakeService } from '../../../tests/fakeService'
import TicketSelectDialog from './TicketSelectDialog.vue'

const ticket = { id: 8, name: 'Annual', type: 'enters', status: 'active', credit: 3, full_credit: 10 }

it.each<[what: string, isConnected: boolean, success: boolean, reloads: number]>([
  ['closes after a choice, and leaves it to the push to show the check-in', true, true, 0],
  ['closes after a choice, and loads the lists again while no pushes come', false, true, 1],
  ['stays open after a refusal', false, false, 0],
])('%s', async (_, isConnected, success, reloads) => {
  const sent = fakeService({
    'GET api/v2/manager/clients/5/tickets/list': { data: { tickets: [ticket] } },
    'POST api/v2/manager/beep/process': { data: { success, status_text: 'Used up' } },
  })
  useRoot().hearsPushes = isConnected
  const reload = vi.fn()
  bus.on('initItems', reload)
  const dialog = mount(TicketSelectDialog, { attachTo: document.body })
  bus.emit('showTicketSelect', [7, 5, 'Eva'])
  await flushPromises()
  document.querySelector<HTMLElement>('.v-dialog .v-card-actions .v-btn:last-child')!.click()
  await flushPromises()
  expect(sent[1]?.body).toEqual({ pip: 7, ticket: 8 })
  expect(reload).toHaveBeenCalledTimes(reloads)
  expect(document.querySelector('.v-overlay--active') !== null).toBe(!success)
  dialog.unmount()
})

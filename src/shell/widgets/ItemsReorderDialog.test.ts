import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import type { EventTemplate } from '@/store/events'
import { fakeService } from '../../../tests/fakeService'
import ItemsReorderDialog from './ItemsReorderDialog.vue'

it('sorts the classes of one trainer as the service has them, and leaves all others at their places', async () => {
  const classes = (...ids: number[]) => ids.map((id) => ({ id, name: `Class ${id}` }) as EventTemplate)
  const sent = fakeService({
    'GET api/v2/manager/events/templates/': { data: { event_templates: classes(1, 2, 3, 4) } },
    'POST api/v2/owner/events/reorder': {},
  })
  mount(ItemsReorderDialog, { attachTo: document.body })
  bus.emit('reorderItems', ['events', classes(4, 2).map((shown) => ({ ...shown, event_repeaters: [] }))])
  await flushPromises()
  document.querySelector<HTMLElement>('.v-dialog .bg-primary')!.click()
  await flushPromises()
  expect(sent.at(-1)!.body).toEqual({ items: classes(1, 4, 3, 2) })
})

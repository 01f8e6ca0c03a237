import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { VBtn } from 'vuetify/components'
import ClientSearch from '@/clients/ClientSearch.vue'
import { bus } from '@/platform/bus'
import ActionMenu from '@/shell/widgets/ActionMenu.vue'
import type { Ticket } from '@/store/client-tickets'
import { fakeService } from '../../tests/fakeService'
import HandOverMenu from './HandOverMenu.vue'

async function open(shares = false) {
  const menu = mount(HandOverMenu, {
    props: { clientId: 3, ticket: { id: 1 } as Ticket, shares },
    attachTo: document.body,
    global: { stubs: ['router-link'] },
  })
  const toggle = async () => {
    await menu.get('button').trigger('click')
    await flushPromises()
  }
  await toggle()
  menu.findComponent(ClientSearch).vm.$emit('update:clientModelId', 5)
  await nextTick()
  return { menu, toggle, button: () => menu.findAllComponents(VBtn).at(-1)! }
}

it('forgets a client who was chosen before it closed, because the search no longer shows who it was', async () => {
  const { toggle, button } = await open()
  expect(button().props('disabled')).toBe(false)
  await toggle()
  await toggle()
  expect(button().props('disabled')).toBe(true)
})

it.each([
  ['move', 'still theirs', { tickets_with_foreign: [{ id: 1 }], shared_tickets: [] }, 1],
  ['share', 'still theirs', { tickets_with_foreign: [{ id: 1 }], shared_tickets: [] }, 1],
  ['move', 'moved away', { tickets_with_foreign: [], shared_tickets: [] }, 0],
  [
    'share',
    'moved away, and shared by its new holder',
    { tickets_with_foreign: [], shared_tickets: [{ id: 1, pivot: {} }] },
    0,
  ],
])('%s: hands over a membership only if it is its client’s (%s)', async (way, _, client, times) => {
  const sent = fakeService({
    'GET api/v2/manager/clients/3': { data: { client } },
    [`POST api/v2/manager/tickets/1/${way}`]: {},
  })
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const { button } = await open(way === 'share')
  await button().trigger('click')
  await flushPromises()
  expect(sent.filter(({ body }) => body)).toHaveLength(times)
  expect(told).toHaveBeenCalledTimes(1 - times)
})

it('gives a membership to whom was chosen, though the menu is closed before its holder is known', async () => {
  const { menu, button } = await open()
  const sent = fakeService({
    async 'GET api/v2/manager/clients/3'() {
      menu.findComponent(ActionMenu).vm.$emit('update:modelValue', false)
      await nextTick()
      return { data: { client: { tickets_with_foreign: [{ id: 1 }] } } }
    },
    'POST api/v2/manager/tickets/1/move': {},
  })
  await button().trigger('click')
  await flushPromises()
  expect(sent.at(-1)!.body).toEqual({ client_id: 5 })
})

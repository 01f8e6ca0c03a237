import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { VBtn } from 'vuetify/components'
import ClientSearch from '@/clients/ClientSearch.vue'
import HandOverMenu from './HandOverMenu.vue'

it('forgets a client who was chosen before it closed, because the search no longer shows who it was', async () => {
  const menu = mount(HandOverMenu, {
    props: { ticketId: 1 },
    attachTo: document.body,
    global: { stubs: ['router-link'] },
  })
  const toggle = async () => {
    await menu.get('button').trigger('click')
    await flushPromises()
  }
  const rests = () => menu.findAllComponents(VBtn).at(-1)!.props('disabled')

  await toggle()
  menu.findComponent(ClientSearch).vm.$emit('update:clientModelId', 5)
  await nextTick()
  expect(rests()).toBe(false)
  await toggle()
  await toggle()
  expect(rests()).toBe(true)
})

import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { VBtn, VMenu } from 'vuetify/components'
import ClientSearch from '@/clients/ClientSearch.vue'
import HandOverMenu from './HandOverMenu.vue'

it('forgets a client who was chosen before it closed, because the search no longer shows who it was', async () => {
  const menu = mount(HandOverMenu, { props: { ticketId: 1 }, attachTo: document.body })
  const open = async (isOpen: boolean) => {
    menu.findComponent(VMenu).vm.$emit('update:modelValue', isOpen)
    await nextTick()
  }
  const rests = () => menu.findAllComponents(VBtn).at(-1)!.props('disabled')

  await open(true)
  menu.findComponent(ClientSearch).vm.$emit('update:clientModelId', 5)
  await nextTick()
  expect(rests()).toBe(false)
  await open(false)
  await open(true)
  expect(rests()).toBe(true)
})

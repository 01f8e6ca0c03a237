import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { VSwitch, VTab } from 'vuetify/components'
import { useSession } from '@/core/session'
import type { Client } from '@/store/clients'
import type { User } from '@/store/users'
import { fakeService } from '../../tests/fakeService'
import ChargeTicketDialog from './ChargeTicketDialog.vue'

it('starts no membership at once whose first day is only half typed', async () => {
  const CHARGE = 'POST api/v2/manager/clients/5/tickets/custom/add'
  const sent = fakeService({ [CHARGE]: {} })
  const charges = () => sent.filter(({ call }) => call === CHARGE).map(({ body }) => body)
  useSession().setUser({ id: 1, account: { id: 10, type: 'owner', connectable: {} } } as User)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const dialog = mount(ChargeTicketDialog, {
    props: { dialog: true, client: { id: 5, user: { name: 'Eva' } } as Client },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  await dialog.findAllComponents(VTab)[1]!.trigger('click')
  await flushPromises()

  const type = async (name: string, text: string) => {
    const field = document.querySelector<HTMLInputElement>(`input[name=${name}]`)!
    field.value = text
    field.dispatchEvent(new Event('input'))
    await flushPromises()
  }
  const pressEnter = async () => {
    document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
    await flushPromises()
  }
  await type('name', 'Summer')
  await type('credit', '30')
  dialog.findAllComponents(VSwitch).at(-1)!.vm.$emit('update:modelValue', true)
  await flushPromises()
  await type('activates_at', '1.7')
  await pressEnter()
  expect(charges()).toEqual([])

  await type('activates_at', '1.7.2099')
  await pressEnter()
  expect(charges()).toMatchObject([{ name: 'Summer', activates_at: '2099-07-01' }])
})

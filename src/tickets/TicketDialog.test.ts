import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { VSelect } from 'vuetify/components'
import type { TicketTemplate } from '@/store/tickets'
import FormSteps from './FormSteps.vue'
import TicketDialog from './TicketDialog.vue'

async function open(item?: TicketTemplate, lists: { latestTicket?: TicketTemplate | null } = { latestTicket: null }) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const dialog = mount(TicketDialog, {
    props: { modelValue: true, item, rules: [], lockerGroups: [], products: [], ...lists },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  const choose = async (label: string, value: unknown) => {
    const select = dialog.findAllComponents(VSelect).find((one) => String(one.props('label')).startsWith(label))!
    select.vm.$emit('update:modelValue', value)
    await flushPromises()
  }
  const openStep = async (step: number) => {
    dialog.findComponent(FormSteps).vm.$emit('update:modelValue', step)
    await flushPromises()
  }
  const credit = () => document.querySelector<HTMLInputElement>('input[name=credit]')
  const rate = () =>
    dialog
      .findAllComponents(VSelect)
      .find((one) => one.props('label') === 'VAT %')
      ?.props('modelValue')
  return { choose, openStep, credit, rate, dialog }
}

it.each([undefined, null])('takes over the VAT rate of a list that loads while somebody types (%s)', async (none) => {
  const { choose, openStep, rate, dialog } = await open(undefined, { latestTicket: none })
  await choose('Type', 'enters')
  await dialog.setProps({ latestTicket: { tax: 23 } as TicketTemplate })
  await dialog.setProps({ latestTicket: { tax: 5 } as TicketTemplate })
  await openStep(2)
  expect(rate()).toBe(23)
})

it('asks for the credit again once a template is no period with an automatic validity any more', async () => {
  const { choose, openStep, credit } = await open()
  await choose('Type', 'period')
  await openStep(2)
  await choose('Automatic validity', -2)
  expect(credit()).toBeNull()
  await choose('Type', 'enters')
  expect(credit()!.value).toBe('')
})

it('returns from an automatic validity to the stored number of days', async () => {
  const { choose, credit } = await open({
    id: 1,
    name: 'Month',
    type: 'period',
    credit: '30.00',
    charge_modifier: null,
  } as TicketTemplate)
  await choose('Automatic validity', -4)
  expect(credit()).toBeNull()
  await choose('Automatic validity', null)
  expect(credit()!.value).toBe('30')
})

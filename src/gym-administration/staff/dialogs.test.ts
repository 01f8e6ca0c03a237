import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope, type Component } from 'vue'
import { VSelect } from 'vuetify/components'
import { useRenewal } from '@/core/edited'
import type { Employee } from '@/store/employees'
import type { StaffAccount } from '@/store/staff-accounts'
import { fakeService } from '../../../tests/fakeService'
import EmployeeDialog from './EmployeeDialog.vue'
import EmployeeBeepDialog from './EmployeeBeepDialog.vue'
import ManualBeepEmployeeDialog from './ManualBeepEmployeeDialog.vue'
import StaffAccountDialog from './StaffAccountDialog.vue'

async function open(content: Component, item?: object, more?: object) {
  const sent = fakeService({
    'GET api/v2/owner/categories': { data: { categories: [{ id: 2, name: 'Student' }] } },
    'POST api/v2/owner/settings/staff-accounts': {},
    'PUT api/v2/owner/settings/staff-accounts/21': {},
    'PUT api/v2/manager/employees/3': {},
    'PUT api/v2/manager/employees/3/beeps/8': {},
  })
  const dialog = mount(content, { props: { modelValue: true, item, ...more }, attachTo: document.body })
  await flushPromises()
  return {
    dialog,
    async type(field: string, text: string) {
      const input = document.querySelector<HTMLInputElement>(`.v-dialog [name=${field}]`)!
      input.value = text
      input.dispatchEvent(new Event('input'))
      await flushPromises()
    },
    async press(text: string) {
      const all = [...document.querySelectorAll<HTMLElement>('.v-dialog :is(label, button)')]
      all.find(({ textContent }) => textContent === text)!.click()
      await flushPromises()
    },
    saved: () => sent.find(({ call }) => !call.startsWith('GET')),
  }
}

const eva = { id: 5, name: 'Eva', email: null } as StaffAccount

it('changes an account that has no rights and categories yet, but never its type', async () => {
  const account = { id: 21, type: 'manager', connectable: { permissions: null, categories: null } }
  const { press, saved } = await open(StaffAccountDialog, { ...eva, account })
  await press('Can send bulk messages')
  await press('Save')
  expect(saved()).toMatchObject({ call: 'PUT api/v2/owner/settings/staff-accounts/21' })
  const body = { name: 'Eva', email: null, permissions: ['can_communicate'], categories: [], dotypos_branch_id: '' }
  expect(saved()!.body).toEqual(body)
})

it('shows "-" for a branch that was deleted, and keeps it', async () => {
  const account = { id: 21, type: 'manager', connectable: { dotypos_branch_id: 8888 } }
  const { dialog, press, saved } = await open(StaffAccountDialog, { ...eva, account }, { dotyposBranches: [] })
  expect(dialog.findAllComponents(VSelect).at(-1)!.find('.v-select__selection').text()).toBe('-')
  await press('Can send bulk messages')
  await press('Save')
  expect(saved()!.body).toMatchObject({ dotypos_branch_id: 8888 })
})

it('drops the rights and categories that were chosen before the type was changed to owner', async () => {
  const { dialog, type, press, saved } = await open(StaffAccountDialog)
  await type('name', 'Eva')
  await press('Can send bulk messages')
  const [kind, categories] = dialog.findAllComponents(VSelect)
  categories!.vm.$emit('update:modelValue', [2])
  kind!.vm.$emit('update:modelValue', 'owner')
  await flushPromises()
  await press('Full access to statistics blocked')
  await press('Save')
  expect(saved()!.body).toMatchObject({
    type: 'owner',
    permissions: ['stats_full_access_disabled'],
    categories: [],
  })
})

it.each([
  ['keeps the id of the chip', '04ee', '04ee'],
  ['changes an id that is only the former number', '90003', '90004'],
])('%s when the number of an employee’s card is corrected', async (_, uuid, kept) => {
  const employee: Employee = {
    id: 3,
    name: 'Božena',
    email: null,
    card_number: '90003',
    uuid,
    info: null,
    total_time: null,
    pips: [],
  }
  const { dialog, type, press, saved } = await open(EmployeeDialog, employee)
  await type('info', 'Mornings')
  const field = dialog.getComponent({ name: 'CardLoader' })
  field.vm.$emit('update:number', '90004')
  await flushPromises()
  await press('Save')
  expect(saved()!.body).toMatchObject({ card_number: '90004', uuid: kept, info: 'Mornings' })
})

it('keeps the check-out of somebody who leaves while their check-in gets a note', async () => {
  const beep = { id: 8, in_at: '2026-12-21 08:00:05', out_at: null, note: null }
  const { dialog, type, press, saved } = await open(EmployeeBeepDialog, beep, { employee: { id: 3, name: 'Eva' } })
  const renew = () => dialog.setProps({ item: { ...beep, out_at: '2026-12-21 16:00:00' } })
  const list = effectScope()
  list.run(() => useRenewal(() => true, { load: renew, renew }))
  await type('note', 'Late')
  await press('Save')
  list.stop()
  expect(saved()!.body).toEqual({ in_at: beep.in_at, out_at: '2026-12-21 16:00:00', note: 'Late' })
})

it('asks once more before it ends the working time of somebody who came in since the list was loaded', async () => {
  vi.useFakeTimers({ now: new Date('2026-12-21T09:00:00') })
  const BEEP = 'POST api/v2/manager/employees/3/beep'
  const eva = { id: 3, name: 'Eva', last_beep: { id: 8, in_at: '2026-12-21 08:00:00', out_at: null } }
  const sent = fakeService({
    'GET api/v2/manager/employees/2026-12': { data: { employees: [eva] } },
    [BEEP]: { data: { success: true } },
  })
  const props = { modelValue: true, employeeId: 3, inout: 'in' as const }
  mount(ManualBeepEmployeeDialog, { props, attachTo: document.body })
  for (const recorded of [0, 1]) {
    await flushPromises()
    document.querySelector<HTMLElement>('.v-dialog .v-card-actions .bg-primary')!.click()
    await flushPromises()
    expect(sent.filter(({ call }) => call === BEEP)).toHaveLength(recorded)
  }
})

import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { VSelect } from 'vuetify/components'
import type { Trainer } from '@/store/trainers'
import { fakeService } from '../../../tests/fakeService'
import TrainerDialog from './TrainerDialog.vue'

const account = (connectable_id: number, kind: string) => ({ connectable_id, connectable_type: `Kavoro\\${kind}` })
const staff = [
  { id: 1, name: 'Zuzana', account: account(1, 'GymOwner') },
  { id: 3, name: 'Simona', account: account(31, 'GymEmployee') },
]
const michal = { id: 13, user: { name: 'Michal', email: 'michal@mail.example' }, connectable_id: null } as Trainer
const simona = { ...michal, user: { name: 'Simona', email: 'simona@mail.example' }, connectable_id: 31 }

async function open(item: Trainer | null) {
  const sent = fakeService({
    'GET api/v2/user/gym/staff': { data: { staff } },
    'POST api/v2/owner/trainers': {},
    'PUT api/v2/owner/trainers/13': {},
  })
  const dialog = mount(TrainerDialog, { props: { modelValue: true, item }, attachTo: document.body })
  await flushPromises()
  const press = async (name: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('.v-dialog button')]
    buttons.find(({ textContent }) => textContent === name)!.click()
    await flushPromises()
  }
  return { sent, press, accounts: () => dialog.findComponent(VSelect) }
}

it('makes a member of the staff a trainer, but no owner', async () => {
  const { sent, press, accounts } = await open(null)
  await press('Assign employee account')
  expect(accounts().props('items')).toEqual([{ title: 'Simona', value: 31 }])
  accounts().vm.$emit('update:modelValue', 31)
  await flushPromises()
  await press('Save')
  const body = { name: '', email: '', personal_calendar: false, connectable_id: 31 }
  expect(sent[1]).toMatchObject({ call: 'POST api/v2/owner/trainers', body })
})

it('connects a trainer without an account to one, and keeps the name', async () => {
  const { sent, press, accounts } = await open(michal)
  await press('Assign employee account')
  accounts().vm.$emit('update:modelValue', 31)
  await flushPromises()
  await press('Save')
  expect(sent[1]).toMatchObject({ body: { name: 'Michal', email: 'michal@mail.example', connectable_id: 31 } })
})

it('lets nobody take the account from a trainer who has one', async () => {
  const { accounts } = await open(simona)
  expect(accounts().props('disabled')).toBe(true)
  expect(document.querySelector('input[name=name]')).toBeNull()
})

import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { currentAlert, showAlert } from '@/core/alerts'
import { bus } from '@/platform/bus'
import AlertDialog from '@/shell/frame/AlertDialog.vue'
import ApproveDialog from './ApproveDialog.vue'
import DeleteDialog from './DeleteDialog.vue'

const text = () => document.querySelector('.v-dialog')?.textContent?.replace(/\s+/g, ' ')
const button = (name: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('.v-dialog button')].find((one) => one.textContent?.includes(name))!

async function press(name: string) {
  button(name).click()
  await nextTick()
}

it('asks before deleting, and tells its parent once', async () => {
  const item = { id: 3 }
  const dialog = mount(DeleteDialog, {
    props: { modelValue: true, item, itemName: 'Annual membership', note: 'Its charges go, too' },
    slots: { additional: 'Events move to the primary calendar' },
    attachTo: document.body,
  })
  await nextTick()
  expect(text()).toContain('Are you sure you want to delete Annual membership?')
  expect(text()).toContain('Its charges go, too')
  expect(text()).toContain('Events move to the primary calendar')

  button('Confirm removal').dispatchEvent(new MouseEvent('click', { detail: 2, bubbles: true }))
  expect(dialog.emitted('approved'), 'the second click of whoever opened it').toBeUndefined()
  await press('Confirm removal')
  await press('Confirm removal')
  expect(dialog.emitted('approved')).toEqual([[item]])
  expect(button('Cancel').disabled).toBe(true)

  await dialog.setProps({ modelValue: false })
  await dialog.setProps({ modelValue: true })
  expect(button('Cancel').disabled, 'opened anew it waits for an answer').toBe(false)
  await press('Cancel')
  expect(dialog.emitted('update:modelValue')).toEqual([[false]])
})

it('lets staff leave a confirmation that takes long', async () => {
  const dialog = mount(ApproveDialog, { props: { modelValue: true, message: '' }, attachTo: document.body })
  await nextTick()
  expect(text()).toContain('Are you sure you want to confirm the action?')
  await press('Confirm')
  await press('Cancel')
  expect(dialog.emitted()).toMatchObject({ approve: [[undefined]], 'update:modelValue': [[false]] })
})

it('lets a refused question be confirmed again', async () => {
  const dialog = mount(DeleteDialog, { props: { modelValue: true }, attachTo: document.body })
  await nextTick()
  await press('Confirm removal')
  bus.emit('notifyActionError')
  await nextTick()
  await press('Confirm removal')
  expect(dialog.emitted('approved')).toHaveLength(2)
})

it.each([
  ['Repeat', true],
  ['Not now', false],
])('resolves an alert that is answered by "%s" with %s', async (name, confirmed) => {
  mount(AlertDialog, { attachTo: document.body })
  const answer = showAlert({ title: 'Payment failed', kind: 'error', confirmText: 'Repeat', cancelText: 'Not now' })
  await nextTick()
  expect(text()).toContain('Payment failed')
  await press(name)
  expect(await answer).toBe(confirmed)
  expect(currentAlert.value).toBeUndefined()
})

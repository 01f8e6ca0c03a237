import { flushPromises, mount } from '@vue/test-utils'
import { AxiosError } from 'axios'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { VTextField } from 'vuetify/components'
import { useForm } from '@/core/form'
import { lengthRule } from '@/core/rules'
import { bus } from '@/platform/bus'
import FormDialog from './FormDialog.vue'

const button = (name: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('.v-dialog button')].find(({ textContent }) => textContent === name)!

async function open(
  save: () => Promise<unknown>,
  props: object = {},
  source?: () => { name: string; unit?: string },
  validateOn?: 'blur',
) {
  const onClose = vi.fn()
  const screen = defineComponent(() => {
    const form = useForm<{ name: string; unit?: string }>(source?.() ?? { name: '' }, { source, save })
    const labels = { name: 'Name', unit: 'Unit' }
    const keys = Object.keys(form.values) as (keyof typeof labels)[]
    return () =>
      h(FormDialog, { title: 'Supplier', form, modelValue: true, 'onUpdate:modelValue': onClose, ...props }, () =>
        keys.map((key) => h(VTextField, { ...form.field(key), label: labels[key], rules: lengthRule, validateOn })),
      )
  })
  mount(screen, { attachTo: document.body })
  await flushPromises()
  const input = document.querySelector<HTMLInputElement>('.v-dialog input')!
  const type = async (text: string) => {
    input.value = text
    input.dispatchEvent(new Event('input', { bubbles: true }))
    await flushPromises()
  }
  return { onClose, input, type }
}

it('can save only when the fields are right, saves once, tells the change and closes', async () => {
  const told: string[] = []
  bus.on('*', (event) => told.push(event))
  const save = vi.fn(async () => {})
  const { type, onClose } = await open(save)
  expect(button('Save').disabled).toBe(true)
  await type('Aqua')
  expect(button('Save').disabled).toBe(false)
  document.querySelector('.v-dialog form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(save.mock.calls).toEqual([[{ name: 'Aqua' }]])
  expect(told).toEqual(['initItems', 'notifyItemCreated'])
  expect(onClose).toHaveBeenCalledWith(false)
})

it("can't save an existing record in which nothing has changed", async () => {
  const { type } = await open(
    async () => {},
    { edits: true },
    () => ({ name: 'Aqua' }),
  )
  expect(button('Save').disabled).toBe(true)
  await type('Aqua II')
  expect(button('Save').disabled).toBe(false)
  await type('Aqua')
  expect(button('Save').disabled).toBe(true)
})

it('shows at the press what an older record lacks, and sends nothing', async () => {
  const save = vi.fn(async () => {})
  const { type } = await open(save, { edits: true }, () => ({ name: 'Aqua', unit: '' }))
  expect(button('Save').disabled).toBe(true)
  await type('Aqua II')
  button('Save').click()
  await flushPromises()
  expect(document.querySelector('.v-dialog .v-input--error')!.textContent).toContain('Unit')
  expect([save.mock.calls.length, button('Save').disabled]).toEqual([0, true])
})

it('empties its fields for another record, with the focus in the first one', async () => {
  const { type, input, onClose } = await open(async () => {}, { addsAnother: true })
  await type('Aqua')
  button('Save and add another').click()
  await flushPromises()
  expect([input.value, document.activeElement === input, button('Save').disabled]).toEqual(['', true, true])
  expect(document.querySelector('.v-dialog')!.textContent).not.toContain('mandatory')
  expect(onClose).not.toHaveBeenCalled()
})

it('stays open after a refusal, shows it at its field, and can be tried again', async () => {
  const errors = { name: ['Taken already'] }
  const save = vi
    .fn()
    .mockRejectedValueOnce(new AxiosError('', '', undefined, null, { status: 422, data: { errors } } as never))
  const { type, onClose } = await open(save)
  await type('Aqua')
  button('Save').click()
  document.querySelector('.v-dialog form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(document.querySelector('.v-dialog')!.textContent).toContain('Taken already')
  expect([onClose.mock.calls.length, button('Save').disabled]).toEqual([0, false])
})

it('saves nothing that its fields refuse, also those that are checked only when they are left', async () => {
  const save = vi.fn(async () => {})
  const { type, onClose } = await open(save, { edits: true }, () => ({ name: 'Aqua' }), 'blur')
  await type('')
  document.querySelector('.v-dialog form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(document.querySelector('.v-dialog')!.textContent).toContain('mandatory')
  expect([save.mock.calls.length, onClose.mock.calls.length]).toEqual([0, 0])
})

it('lets nobody type while it saves, since that text would be lost', async () => {
  let finish = () => {}
  const { type, input } = await open(() => new Promise<void>((resolve) => (finish = resolve)))
  await type('Aqua')
  button('Save').click()
  await flushPromises()
  expect(input.readOnly).toBe(true)
  finish()
  await flushPromises()
  expect(input.readOnly).toBe(false)
})

import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { VBtn } from 'vuetify/components/VBtn'
import { VTextField } from 'vuetify/components/VTextField'
import { vFocus } from './focus'
import DialogFrame from './widgets/DialogFrame.vue'

/** Opens a dialog with these contents, and gives a function that tells the name of the focused element. */
async function open(template: string, setup = () => ({})) {
  const content = { template, setup, directives: { focus: vFocus }, components: { VBtn, VTextField } }
  mount(DialogFrame, { props: { modelValue: true, title: 'Supplier' }, slots: { default: content } })
  await flushPromises()
  return () => document.activeElement?.getAttribute('name')
}

it.each([
  ['its first field', '<input type="hidden"><input type="checkbox"><input name="first"><input>', 'first'],
  ['a field with `v-focus`', '<input><v-text-field v-focus name="marked" /><input>', 'marked'],
  ['a button with `v-focus`', '<input><v-btn v-focus name="marked" />', 'marked'],
  [
    'a field with `v-focus` as soon as it is enabled',
    '<input><div v-focus><textarea disabled name="marked" /></div>',
    'marked',
  ],
  ['its first field when `v-focus` is false', '<input name="first"><input v-focus="false">', 'first'],
])('a dialog begins with %s', async (_, template, name) => {
  const focused = await open(template)
  document.querySelector('textarea[disabled]')?.removeAttribute('disabled')
  await flushPromises()
  expect(focused()).toBe(name)
})

it.each([
  ['gets the focus', false, 'late'],
  ['leaves the focus where somebody has put it', true, 'chosen'],
])('a field that comes later %s', async (_, isElsewhere, name) => {
  const isLoaded = ref(false)
  const focused = await open('<button name="chosen" /><input v-if="isLoaded" name="late">', () => ({ isLoaded }))
  if (isElsewhere) document.querySelector<HTMLElement>('[name=chosen]')!.focus()
  isLoaded.value = true
  await flushPromises()
  expect(focused()).toBe(name)
})

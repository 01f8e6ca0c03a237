/*
 * Opens the dialog for three kinds of owner, changes the text and submits, then checks the request
 * and the events that follow. The owner's props decide both the path and the wording.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import RichTextEditor from '@/shell/widgets/RichTextEditor.vue'
import { fakeService } from '../../tests/fakeService'
import CustomEmailTemplateDialog from './CustomEmailTemplateDialog.vue'

// An id extends the path: 7 leads to 'event/7', while without one the text goes to the whole type.
it.each([
  ['all classes', {}, 'event', 'bound to (Events)', 'can be overwritten'],
  ['one class', { connectableId: 7, connectableName: 'Yoga' }, 'event/7', 'bound to Yoga (Events)', 'below the'],
  ['all resources', { type: 'reservable' as const }, 'reservable', 'bound to (Reservations)', 'can be overwritten'],
])('saves the e-mail text for %s', async (_, owner, path, binding, hint) => {
  const sent = fakeService({ [`PUT api/v2/owner/custom-email-templates/${path}`]: {} })
  const told: string[] = []
  bus.on('*', (event) => told.push(event))
  const dialog = mount(CustomEmailTemplateDialog, {
    props: { modelValue: true, item: { text: '<p>Bring a towel</p>' }, ...owner },
    global: { stubs: { RichTextEditor: true } },
    attachTo: document.body,
  })
  await flushPromises()
  // The dialog is rendered outside the wrapper's element, so its text is read from the document.
  // Collapsed whitespace keeps line breaks in the template from mattering.
  const text = document.querySelector('.v-dialog')!.textContent!.replace(/\s+/g, ' ')
  expect(text).toContain(binding)
  expect(text).toContain(hint)

  const editor = dialog.findComponent(RichTextEditor)
  expect(editor.props('modelValue')).toBe('<p>Bring a towel</p>')
  // The editor is a stub, so the test emits the event that typing would cause.
  editor.vm.$emit('update:modelValue', '')
  await flushPromises()
  document.querySelector<HTMLElement>('.v-dialog [type=submit]')!.click()
  await flushPromises()
  expect(sent[0]!.body).toEqual({ text: '' })
  // The list must match exactly and in order, whichever owner the text has.
  expect(told).toEqual(['reloadEventTemplates', 'notifyActionSuccess', 'reloadReservables'])
})

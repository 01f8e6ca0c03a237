/*
 * Checks how the approval dialog shows an extra payment and which client it reports on approval.
 * The dialog is looked up in the document, not in the wrapper, because it renders outside its
 * parent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ClientSearch from '@/clients/ClientSearch.vue'
import ApproveEntryDialog from './ApproveEntryDialog.vue'

// A number is written with two decimals, so 1.5 becomes 1.50; a text is shown unchanged.
it.each([
  [1.5, '1.50'],
  ['2,50 EUR', '2,50 EUR'],
])('tells what is to be paid besides, also as the scheme writes it: %s', (extraPayment, told) => {
  const entry = { code: 'a', clientId: 5, clientName: 'Eva', identifier: 'card-a', extraPayment }
  mount(ApproveEntryDialog, { props: { modelValue: true, busy: false, entry }, attachTo: document.body })
  expect(document.querySelector('.v-dialog .v-alert')!.textContent!.trim()).toBe(`Extra payment: ${told}`)
})

it('links the next unknown card to nobody, although a client was chosen for the one before', async () => {
  const entry = { code: 'a', clientId: null, clientName: null, identifier: 'card-a', extraPayment: null }
  const dialog = mount(ApproveEntryDialog, { props: { modelValue: true, busy: false, entry }, attachTo: document.body })
  // Returns the arguments of the latest `decide` event: the approval and the client to link.
  const approve = async () => {
    await flushPromises()
    document.querySelector<HTMLElement>('.v-dialog .v-card-actions .bg-primary')!.click()
    return dialog.emitted('decide')!.at(-1)
  }
  dialog.getComponent(ClientSearch).vm.$emit('update:clientModelId', 5)
  expect(await approve()).toEqual([true, 5])
  // The dialog stays mounted between cards, so a choice left over from the first would link the
  // second to client 5.
  await dialog.setProps({ entry: { ...entry, code: 'b', identifier: 'card-b' } })
  expect(await approve()).toEqual([true, null])
})

/*
 * Presses Escape in the dialog for changing a card, with and without a typed number, for clients
 * who have a card and who have none. It may close at once only if nothing was typed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { currentAlert } from '@/core/alerts'
import type { Client } from '@/store/clients'
import ChangeCardDialog from './ChangeCardDialog.vue'

it.each<[cardNumber: string | null, typed: string | undefined, asks: boolean]>([
  ['1042', undefined, false],
  ['1042', '1043', true],
  [null, undefined, false],
  [null, '1043', true],
])('asks before Escape drops a typed number: had %s, typed %s', async (cardNumber, typed, asks) => {
  const client = { id: 5, card_number: cardNumber, uuid: 'kavoro-5' } as Client
  const dialog = mount(ChangeCardDialog, { props: { modelValue: true, client }, attachTo: document.body })
  await flushPromises()
  const input = document.querySelector<HTMLInputElement>('.v-dialog input')!
  // Without a typed text the field stays untouched, so no input event could count as a change.
  if (typed) {
    input.value = typed
    input.dispatchEvent(new Event('input'))
    await flushPromises()
  }
  // The event has to bubble, or a listener outside the input would miss it.
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
  await vi.waitFor(() => expect(Boolean(currentAlert.value)).toBe(asks))
  await flushPromises()
  // While the question is open the dialog must not have asked its parent to close it.
  expect(dialog.emitted('update:modelValue')).toEqual(asks ? undefined : [[false]])
})

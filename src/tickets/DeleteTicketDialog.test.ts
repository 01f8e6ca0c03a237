import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { devicePreferences } from '@/core/database'
import { useRoot } from '@/store'
import DeleteTicketDialog from './DeleteTicketDialog.vue'

it.each([true, false])(
  'takes back the sale, as the device remembers, only if the warehouse is on: %s',
  async (warehouse) => {
    useRoot().gymSettings = { warehouse: Number(warehouse) }
    vi.spyOn(devicePreferences, 'get').mockResolvedValue(true)
    const question = mount(DeleteTicketDialog, { props: { modelValue: true }, attachTo: document.body })
    await flushPromises()
    await new DOMWrapper(document.body).get('.v-card-actions .bg-error, .v-card-actions .text-error').trigger('click')
    expect(question.emitted('approved')).toEqual([[warehouse, 'cash']])
  },
)

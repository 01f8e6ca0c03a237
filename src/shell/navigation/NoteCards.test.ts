/*
 * Mounts the cards with a hand-made `source` and empty actions, to check that typed text survives
 * a failed load and a load that runs during saving.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import NoteCards from './NoteCards.vue'

it('keeps a new note that was begun before the others failed to load', async () => {
  const nothing = async () => {}
  const source = { load: nothing, renew: nothing }
  const wrapper = mount(NoteCards, { props: { source, add: nothing, update: nothing, remove: nothing } })
  await wrapper.get('textarea').setValue('Lost a silver ring')
  // The failure arrives as a new `source`; the message must appear beside the field and not
  // replace it.
  await wrapper.setProps({ source: { ...source, failure: new Error() } })
  expect(wrapper.text()).toContain('Refresh')
  expect(wrapper.get('textarea').element.value).toBe('Lost a silver ring')
})

it('saves what is typed on while the notes load again', async () => {
  const nothing = async () => {}
  const type = (text: string): Promise<void> => wrapper.get('textarea').setValue(text)
  const source = {
    data: [{ id: 1, body: 'Towel', updated_at: '' }],
    load: nothing,
    // The component renews the notes before it calls `update`, so this types on between the press
    // and the saving. What counts is the text in the field after the renewal, not the one at the
    // press.
    renew: () => type('Towel and key'),
  }
  const update = vi.fn(nothing)
  const wrapper = mount(NoteCards, { props: { source, add: nothing, update, remove: nothing } })
  await type('Towel and')
  await wrapper.get('.v-card-actions button').trigger('click')
  await flushPromises()
  expect(update).toHaveBeenCalledExactlyOnceWith(1, 'Towel and key')
})

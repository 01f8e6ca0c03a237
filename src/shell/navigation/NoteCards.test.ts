import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import NoteCards from './NoteCards.vue'

it('keeps a new note that was begun before the others failed to load', async () => {
  const nothing = async () => {}
  const source = { load: nothing, renew: nothing }
  const wrapper = mount(NoteCards, { props: { source, add: nothing, update: nothing, remove: nothing } })
  await wrapper.get('textarea').setValue('Lost a silver ring')
  await wrapper.setProps({ source: { ...source, failure: new Error() } })
  expect(wrapper.text()).toContain('Refresh')
  expect(wrapper.get('textarea').element.value).toBe('Lost a silver ring')
})

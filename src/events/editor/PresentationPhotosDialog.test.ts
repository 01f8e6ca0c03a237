import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService } from '../../../tests/fakeService'
import PresentationPhotosDialog from './PresentationPhotosDialog.vue'

const photos = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: index + 1, uuid: `photo-${index}`, public_path: '' }))

it('takes photos until there are enough, and removes one at once', async () => {
  const sent = fakeService({ 'DELETE api/v2/manager/attachments/2': {} })
  const dialog = mount(PresentationPhotosDialog, {
    props: { modelValue: true, attachableType: 'event_promotion', maxPhotos: 4, presentationPhotos: photos(4) },
    attachTo: document.body,
  })
  await flushPromises()
  const isClosed = () => document.querySelector('#drop_zone')!.hasAttribute('inert')
  expect(isClosed()).toBe(true)

  document.querySelectorAll<HTMLElement>('.v-dialog [aria-label=Action]')[1]!.click()
  await flushPromises()
  document.querySelector<HTMLElement>('.v-menu .v-btn')!.click()
  await flushPromises()
  expect(sent.map(({ call }) => call)).toEqual(['DELETE api/v2/manager/attachments/2'])
  await dialog.setProps({ presentationPhotos: photos(3) })
  expect(isClosed()).toBe(false)
})

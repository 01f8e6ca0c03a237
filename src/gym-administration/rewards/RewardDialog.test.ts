import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { VSelect } from 'vuetify/components'
import { fakeService } from '../../../tests/fakeService'
import RewardDialog from './RewardDialog.vue'

it('gives nothing every third time for what is reached once', async () => {
  const sent = fakeService({ 'PUT api/v2/owner/rewards/2': {} })
  const visits = { id: 11, name: 'visits_in_row_3', repeating: 1 }
  const dialog = mount(RewardDialog, {
    props: {
      modelValue: true,
      item: { id: 2, achievement_id: 11, achievement: visits, times: 3, text: 'A shake' },
      achievements: [{ id: 2, name: 'visits_50', repeating: 0 }, visits],
    },
    attachTo: document.body,
  })
  await flushPromises()
  const fields = () => dialog.findAllComponents(VSelect)
  expect(fields()).toHaveLength(2)
  fields()[0]!.vm.$emit('update:modelValue', 2)
  await flushPromises()
  expect(fields()).toHaveLength(1)
  document.querySelector<HTMLElement>('.v-dialog [type=submit]')!.click()
  await flushPromises()
  expect(sent[0]?.body).toEqual({ type: 'general', achievement_id: 2, times: '', text: 'A shake' })
})

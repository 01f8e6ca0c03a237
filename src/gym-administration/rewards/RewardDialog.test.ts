import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { VSelect, VTextField } from 'vuetify/components'
import { fakeService } from '../../../tests/fakeService'
import RewardDialog from './RewardDialog.vue'
import type { AnyReward } from './rewards'

async function open(item: AnyReward) {
  const sent = fakeService({ 'PUT api/v2/owner/rewards/2': {} })
  const dialog = mount(RewardDialog, {
    props: { modelValue: true, item, achievements: [{ id: 2, name: 'visits_50', repeating: 0 }, visits] },
    attachTo: document.body,
  })
  await flushPromises()
  return {
    dialog,
    fields: () => dialog.findAllComponents(VSelect),
    async saved() {
      await flushPromises()
      document.querySelector<HTMLElement>('.v-dialog [type=submit]')!.click()
      await flushPromises()
      return sent[0]?.body
    },
  }
}
const visits = { id: 11, name: 'visits_in_row_3', repeating: 1 }
const reward: AnyReward = { id: 2, achievement_id: 11, achievement: visits, times: 3, text: 'A shake' }

it('drops the repetition when the new achievement can be reached only once', async () => {
  const { fields, saved } = await open(reward)
  expect(fields()).toHaveLength(2)
  fields()[0]!.vm.$emit('update:modelValue', 2)
  await flushPromises()
  expect(fields()).toHaveLength(1)
  expect(await saved()).toEqual({ type: 'general', achievement_id: 2, times: '', text: 'A shake' })
})

it('keeps the repetition when only the text is corrected, even if its field is hidden', async () => {
  const { dialog, saved } = await open({ ...reward, achievement: { ...visits, repeating: 0 }, achievement_id: 2 })
  dialog.findAllComponents(VTextField).at(-1)!.vm.$emit('update:modelValue', 'A large shake')
  expect(await saved()).toMatchObject({ times: 3, text: 'A large shake' })
})

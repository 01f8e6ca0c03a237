import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { config } from '@/platform/config'
import { fakeService } from '../../../tests/fakeService'
import CheckSignedAccountDialog from './CheckSignedAccountDialog.vue'

afterEach(() => void (config.master_standalone_key = ''))

it.each<[master: string | number, typed: string, isRight: boolean, requests: number]>([
  ['048291', '048291', true, 0],
  [748291, '748291', true, 0],
  ['048291', '48291', false, 1],
  ['048291', '048291 ', false, 1],
  ['', '000000', false, 1],
])('with the master code "%s", typing "%s" leads out of the kiosk: %s', async (master, typed, isRight, requests) => {
  config.master_standalone_key = master
  const sent = fakeService({ 'POST api/v2/validate': { status: 422, data: { errors: { password: ['Wrong'] } } } })
  const guard = mount(CheckSignedAccountDialog, { props: { modelValue: true }, attachTo: document.body })
  await flushPromises()
  const field = document.querySelector<HTMLInputElement>('.v-dialog input')!
  field.value = typed
  field.dispatchEvent(new Event('input'))
  await flushPromises()
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  await flushPromises()
  expect(guard.emitted('validated')).toEqual([[isRight]])
  expect(sent).toHaveLength(requests)
})

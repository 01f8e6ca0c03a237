import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/core/bus'
import { fakeService } from '../../../tests/fakeService'
import LockersEvidence from './LockersEvidence.vue'

it('takes no locker again whose client leaves while staff are asked about its release', async () => {
  const anna = { id: 1, client_id: 8, client_name: 'Anna' }
  const group = { id: 3, name: 'Fitness', hide_reserved: false, menLockers: {}, womenLockers: { 5: anna } }
  const sent = fakeService({ 'GET api/v2/manager/lockers/evidence': { data: { groups: [group] } } })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  const page = mount(LockersEvidence, { attachTo: document.body, global: { plugins: [router] } })
  const press = async (text: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('button')]
    buttons.find((button) => button.textContent?.trim() === text)!.click()
    await flushPromises()
  }
  await flushPromises()

  await press('5')
  await press('Release')
  const user = { id: 8, name: 'Anna', gender: 'woman' }
  const push = { type: 'PipNotification', user, inout: 'out', locker_group: 3, locker_number: 5 }
  bus.emit('notification:PipNotification', push)
  await press('Confirm')
  expect(sent).toHaveLength(1)
  expect(page.find('.locker-tile').attributes('aria-label')).toContain('Free')
})

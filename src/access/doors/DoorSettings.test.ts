import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/core/bus'
import { useSession } from '@/core/session'
import type { AccountType, User } from '@/store/users'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DoorSettings from './DoorSettings.vue'

const stored = {
  enable_beep_auto_door_unlock: '0',
  enable_manager_door_unlock: '1',
  enable_multiple_permit_door_unlock: '0',
  door_access_offset: '15',
  enable_door_access_cards_sync: 'all',
}
const failed = vi.fn()
beforeEach(() => {
  failed.mockReset()
  bus.on('notifyActionError', failed)
})

async function open(type: AccountType, settings: Reply) {
  useSession().setUser({ id: 1, account: { id: 1, type } } as User)
  let reply = settings
  const sent = fakeService({
    'GET api/v2/owner/settings': () => reply,
    'PUT api/v2/owner/door-access-locks/settings': { data: {} },
  })
  const card = mount(DoorSettings)
  await flushPromises()
  return {
    card,
    save: () => card.findAll('.v-btn').find((button) => button.text() === 'Update')!,
    changes: () => sent.filter(({ call }) => call.startsWith('PUT')).map(({ body }) => body),
    reload(next: Reply) {
      reply = next
      bus.emit('initItems')
      return flushPromises()
    },
  }
}

it('saves nothing that was not loaded', async () => {
  const { card, save, changes, reload } = await open('owner', { status: 422, data: { errors: { gym: ['Closed'] } } })
  expect(failed).toHaveBeenCalledWith({ gym: ['Closed'] })
  expect(save().attributes()).toHaveProperty('disabled')

  await reload({ data: { settings: stored } })
  await card.get('input[name=enable_beep_auto_door_unlock]').setValue(true)
  await save().trigger('click')
  await flushPromises()
  expect(changes()).toEqual([{ ...stored, enable_beep_auto_door_unlock: '1' }])
})

it.each<[AccountType, Reply, boolean]>([
  ['manager', { status: 403 }, false],
  ['manager', { data: { settings: stored } }, true],
])('shows a %s the settings only if the service does', async (type, reply, isShown) => {
  const { card } = await open(type, reply)
  expect(card.text().includes('Sync smart cards')).toBe(isShown)
  expect(failed).not.toHaveBeenCalled()
})

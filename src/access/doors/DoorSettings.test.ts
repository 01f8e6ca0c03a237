/*
 * Checks that the door settings can't be saved before they have loaded, and that a later load
 * makes them editable. The fake service answers with whatever `reply` holds at that moment, which
 * lets one test go from failure to success.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService, type Reply } from '../../../tests/fakeService'
import DoorSettings from './DoorSettings.vue'

/**
 * Switches and numbers are kept as text here, and are expected back in the same form.
 */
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

async function open(settings: Reply) {
  let reply = settings
  const sent = fakeService({
    'GET api/v2/owner/settings': () => reply,
    'PUT api/v2/owner/door-access-locks/settings': { data: {} },
  })
  const card = mount(DoorSettings)
  await flushPromises()
  return {
    card,
    changes: () => sent.filter(({ call }) => call.startsWith('PUT')).map(({ body }) => body),
    reload(next: Reply) {
      reply = next
      bus.emit('initItems')
      return flushPromises()
    },
  }
}

// A form shown after a failed load would hold no real values, and saving it would overwrite the
// stored ones.
it('saves nothing that was not loaded', async () => {
  const { card, changes, reload } = await open({ status: 422, data: { errors: { gym: ['Closed'] } } })
  expect(failed).toHaveBeenCalledWith({ gym: ['Closed'] })
  expect(card.find('form').exists()).toBe(false)

  await reload({ data: { settings: stored } })
  await card.get('input[name=enable_beep_auto_door_unlock]').setValue(true)
  await card.get('form').trigger('submit')
  await flushPromises()
  // The whole set is sent, with the ticked box turned from true into '1' and the rest untouched.
  expect(changes()).toEqual([{ ...stored, enable_beep_auto_door_unlock: '1' }])
})

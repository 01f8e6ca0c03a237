import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService } from '../../../../tests/fakeService'
import { useLoad } from '@/core/load'
import type { OpeningHours, SettingsAnswer } from '@/store/settings'
import OpeningHoursCard from './OpeningHoursCard.vue'

it('leaves a colleague’s new hours of another day as they are', async () => {
  const sent = fakeService({ 'PUT api/v2/owner/gym/profile/openinghours': {} })
  let closes = ['20:00', '20:00']
  const dayOf = (close: string, index: number): OpeningHours => ({
    day: index + 1,
    open: '8:00',
    close,
    description: null,
  })
  const page = mount({
    components: { OpeningHoursCard },
    setup: () => ({ record: useLoad(async () => ({ opening_hours: closes.map(dayOf) }) as SettingsAnswer) }),
    template: '<opening-hours-card :record="record" />',
  })
  await flushPromises()
  await page.get('[aria-label="Monday, Open to"]').setValue('21:00')
  closes = ['20:00', '18:00']
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(sent[0]!.body).toMatchObject({ close: ['21:00', '18:00'] })
})

import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Reservable } from '@/store/reservables'
import { fakeService } from '../../tests/fakeService'
import ReservableSettingsDialog from './ReservableSettingsDialog.vue'

const SETTINGS = 'api/v2/owner/reservables/2/settings'
const page = new DOMWrapper(document.body)
const press = async (name: string) => {
  await page
    .findAll('button')
    .find((one) => one.text() === name)!
    .trigger('click')
  await flushPromises()
}

const late = {
  ...{ id: 1, time_from: '2026-01-01 10:00:00', time_to: '2026-01-01 12:00:00' },
  price_for_time_period_multiplier: '14.00',
}
const early = { start: '08:00', end: '09:00', price: 12 }
const occupied = { start: '11:00', end: '12:00' }

it.each([
  { same: 1, isPerDay: null },
  { same: 0, isPerDay: true },
])('saves a week with equal days ($same) as it was shown, with all its days', async ({ same, isPerDay }) => {
  const settings = [
    { weekday: 'monday', times: [late] },
    { weekday: 'tuesday', times: [], permanent_occupies: [] },
  ]
  const sent = fakeService({
    [`GET ${SETTINGS}`]: { data: { settings, overrided_settings: [] } },
    'GET api/v2/manager/reservables': { data: { reservables: [{ id: 2, same_settings_were_used: same }] } },
    [`PUT ${SETTINGS}`]: {},
  })
  const reservable = {
    ...{ id: 2, same_settings_were_used: 1 }, // before somebody else changed it
    ...{ price_for_time_period_multiplier: 12, time_period_multiplier: 60 },
  } as Reservable
  mount(ReservableSettingsDialog, { props: { modelValue: true, reservable }, attachTo: document.body })
  await flushPromises()
  expect(page.text().includes('Tuesday')).toBe(!same)

  await press('Add new time')
  const [start, end] = page.findAll<HTMLInputElement>('.v-menu input')
  await start!.setValue('8')
  await end!.setValue('9')
  await page.get('.v-menu form').trigger('submit')
  await flushPromises()
  const chips = page.findAll('.v-dialog .v-chip').map((one) => one.text())
  const inOrder = ['10:00 - 12:00 (14.00)', '08:00 - 09:00 (12)']
  expect(chips).toEqual(same ? inOrder.toReversed() : inOrder)
  await press('11:00')

  await press('Save')
  const monday = { times: [late, early], permanent_occupies: [occupied] }
  expect(sent.find(({ call }) => call.startsWith('PUT'))!.body).toEqual({
    show_rest_of_week: isPerDay,
    settings: [{ weekday: 'monday', ...monday }, settings[1]],
    monday_allowed_times: monday.times,
    monday_permanent_occupies: monday.permanent_occupies,
  })
})

import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import type { EventCalendar } from '@/store/event-calendars'
import { fakeService, type Reply } from '../../../tests/fakeService'
import EventCalendarSettingsDialog from './EventCalendarSettingsDialog.vue'

const SETTINGS = 'api/v2/manager/event-calendars/3/settings'
const page = new DOMWrapper(document.body)
const button = (name: string, index = 0) => page.findAll('button').filter((one) => one.text() === name)[index]!
async function press(name: string, index = 0) {
  await button(name, index).trigger('click')
  await flushPromises()
}

async function open(answer: () => Reply) {
  const done = { data: { messages: [['Saved']] } }
  const sent = fakeService({
    [`GET ${SETTINGS}`]: answer,
    [`PUT ${SETTINGS}`]: done,
    [`POST ${SETTINGS}/overriding`]: done,
  })
  const dialog = mount(EventCalendarSettingsDialog, {
    props: {
      eventCalendar: { id: 3 } as EventCalendar,
      modelValue: true,
      'onUpdate:modelValue': (isOpen: boolean) => dialog.setProps({ modelValue: isOpen }),
    },
    attachTo: document.body,
  })
  await flushPromises()
  return { sent, dialog }
}

async function addTime(start: string, end: string, index = 0) {
  await press('Add new time', index)
  const fields = page.findAll<HTMLInputElement>('.v-menu input')
  await fields[0]!.setValue(start)
  await fields[1]!.setValue(end)
  await page.get('.v-menu form').trigger('submit')
  await flushPromises()
}

it('saves nothing that it could not load', async () => {
  let isDown = true
  const { sent } = await open(() => (isDown ? { status: 422 } : { data: { settings: [], overrided_settings: [] } }))
  expect(button('Save').attributes('disabled')).toBeDefined()
  isDown = false
  await press('Refresh')
  await press('Save')
  const days = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday']
  expect(sent.find(({ call }) => call.startsWith('PUT'))!.body).toMatchObject({
    settings: days.map((weekday) => ({ weekday, times: [] })),
  })
})

it('keeps unsaved changes of the weekly times while a rule for certain days is saved', async () => {
  const times = [
    { id: 1, time_from: '2026-01-01 08:00:00', time_to: '2026-01-01 12:00:00' },
    { id: 2, time_from: '2026-01-01 14:00:00', time_to: '2026-01-01 20:00:00' },
  ]
  const { sent, dialog } = await open(() => ({
    data: { settings: [{ weekday: 'monday', times }], overrided_settings: [] },
  }))
  await page.get('[aria-label="Delete: 08:00 - 12:00"]').trigger('click')
  await addTime('22', '6')
  expect(page.text()).toContain('22:00 - 06:00')

  await press('Rewrite rules')
  expect(button('Save').attributes('disabled')).toBeDefined()
  await addTime('9', '10:30')
  await press('Save')
  expect(sent.find(({ call }) => call.startsWith('POST'))!.body).toEqual({
    date_from: dayjs().format('YYYY-MM-DD'),
    date_to: dayjs().add(7, 'day').format('YYYY-MM-DD'),
    allowed_times: [{ start: '09:00', end: '10:30' }],
  })
  expect(dialog.props('modelValue')).toBe(true)

  await press('Global')
  await press('Save')
  expect(sent.find(({ call }) => call.startsWith('PUT'))!.body).toMatchObject({
    settings: [{ weekday: 'monday', times: [times[1], { start: '22:00', end: '06:00' }] }],
  })
  expect(dialog.props('modelValue')).toBe(false)
})

it('makes no endless rule of a last day that was refused, after a look at the week or another opening', async () => {
  const { dialog } = await open(() => ({ data: { settings: [], overrided_settings: [] } }))
  await press('Rewrite rules')
  await addTime('9', '10:30')
  const lastDay = () => page.findAll<HTMLInputElement>('[role=dialog] .field-grid input')[1]!
  await lastDay().trigger('focus')
  await lastDay().setValue('1.1.2020')
  await lastDay().trigger('blur')
  await press('Global')
  await press('Rewrite rules')
  expect(lastDay().element.value).toBe('1.1.2020')
  expect(button('Save').attributes('disabled')).toBeDefined()

  await press('Cancel')
  await dialog.setProps({ modelValue: true })
  await flushPromises()
  expect(lastDay().element.value).not.toBe('')
})

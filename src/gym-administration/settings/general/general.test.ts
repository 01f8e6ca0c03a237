import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService } from '../../../../tests/fakeService'
import { useLoad } from '@/core/load'
import { useRoot } from '@/store'
import { settingsKeys, useSettings, type GymSettings, type SettingsAnswer, type SettingsBody } from '@/store/settings'
import GeneralSettings from './GeneralSettings.vue'
import { useSections } from './sections'

const calls = { load: 'GET api/v2/owner/settings', save: 'PUT api/v2/owner/settings' }

async function open(settings: object, answer = {}) {
  const data = { settings, gym: { currency: 'EUR', enable_stripe_payments: true } }
  const sent = fakeService({ [calls.load]: { data }, [calls.save]: answer })
  const page = mount(
    {
      components: { GeneralSettings },
      setup: () => ({ record: useLoad(async (): Promise<SettingsAnswer> => (await useSettings().getSettings()).data) }),
      template: '<general-settings :record="record" />',
    },
    { attachTo: document.body },
  )
  await flushPromises()
  const save = async () => {
    await page.find('form').trigger('submit')
    await flushPromises()
    return sent.findLast(({ call }) => call === calls.save)!.body
  }
  return { page, save }
}

it('has one field for everything that is saved', () => {
  useRoot().gymSettings = { lockers: 1 } as GymSettings
  const { value } = useSections({ lockers: '1' } as SettingsBody)
  const keys = value.flatMap(({ settings }) => settings.flat()).map(({ key }) => key)
  expect(keys.toSorted()).toEqual(settingsKeys.toSorted())
})

it('saves missing and contradictory settings as they are shown', async () => {
  const { page, save } = await open({
    disable_empty_tickets: '1',
    enable_no_tickets: '1',
    default_payment_methods: null,
  })
  const [isPaused, , isBlocked, isFree] = page.findAll<HTMLInputElement>('[role=switch], input[type=checkbox]')
  expect([isPaused, isBlocked, isFree].map((field) => field!.element.checked)).toEqual([true, true, false])
  expect(await save()).toMatchObject({
    ...{ multi_pause_ticket: '1', disable_empty_tickets: '1', enable_no_tickets: '0' },
    ...{ default_payment_methods: [], enable_stripe_payments: 1 },
  })
})

it('opens the section in which the service refuses something', async () => {
  const { page, save } = await open({}, { status: 422, data: { errors: { policies_link: ['No address'] } } })
  expect(page.text()).not.toContain('No address')
  await save()
  expect(page.find('.v-expansion-panel--active').text()).toContain('No address')
})

it('names a payment method that the gym does not take any more', () => {
  useRoot().gymSettings = { default_payment_methods: '["cash"]' } as GymSettings
  const { value } = useSections({ show_print_receipt_payment_methods: ['bank_transfer'] } as SettingsBody)
  const settings = value.flatMap((section) => section.settings.flat())
  const { choices } = settings.find(({ key }) => key === 'show_print_receipt_payment_methods')!
  expect(choices!.map(({ title }) => title)).toEqual(['Bank transfer', 'Cash'])
})

/*
 * Checks how a settings form becomes a request body: the position of keys, the replacement of
 * empty values, and chosen values passing through unchanged. The body is taken from a real
 * `updateSettings` call, so the key list and the fallbacks are tested together.
 */
import { expect, it } from 'vitest'
import { valuesOf } from '@/platform/http'
import { requestOf } from '../../tests/fakeService'
import { settingsKeys, useSettings, type SettingsBody } from './settings'

/**
 * The cast admits partial forms and values such as `events: false`, which `SettingsBody` would
 * refuse.
 */
const save = async (form: Partial<Record<keyof SettingsBody, unknown>>) => {
  const { body } = await requestOf(() => useSettings().updateSettings(valuesOf(settingsKeys, form as SettingsBody)))
  return body as Record<string, unknown>
}

/** The call takes its values as one list, so their order must not change. */
it.each([
  [0, 'currency'],
  [5, 'inout'],
  [21, 'cash_register_round_decimals'],
  [38, 'show_print_receipt_payment_methods'],
  [43, 'beep_notification'],
  [48, 'default_payment_methods'],
  [52, 'events_reminder_notification'],
  [58, 'policies_link'],
])('takes, at position %i of its values, %s', (position, key) => expect(settingsKeys[position]).toBe(key))

// The number 0 is falsy, so `auto_unbeep_hours: 0` becomes its fallback "3".
it('fills what is empty, so that a missing switch goes as off', async () => {
  const body = await save({
    currency: null,
    date_format: null,
    events: false,
    auto_unbeep_hours: 0,
    policies_link: null,
  })
  // Six of the 59 keys have no fallback; `currency` and `date_format` are given as null and stay,
  // which leaves 55.
  expect(Object.keys(body)).toHaveLength(settingsKeys.length - 4) // the other four without a fallback are left out
  expect(body).toMatchObject({
    ...{ currency: null, date_format: null, policies_link: '', default_payment_methods: '[]' },
    ...{ events: '0', warehouse: '0', inout: 'in', ingym_visibility: 'nobody', lockers_full: 'block' },
    ...{ auto_unbeep_hours: '3', multi_ticket_ease_selection: '1', multi_pause_ticket: '1' },
  })
})

// Both are truthy, so `||` keeps them: `multi_pause_ticket` stays "0" although its fallback is
// "1".
it('sends what is chosen as it is, "0" and an empty list included', async () => {
  const form = {
    multi_pause_ticket: '0',
    events: '1',
    default_payment_methods: [],
    mandatory_client_fields: ['phone_number'],
  }
  expect(await save(form)).toMatchObject(form)
})

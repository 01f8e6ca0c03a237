/*
 * Checks how typed values become the body of a request, mostly through `clientBody`, whose result
 * must hold a full phone number and a real date, or null. The tables pair a typed text with what
 * is sent. The last tests cover records that exist already, whose values must survive being opened
 * and saved.
 */
import { expect, it } from 'vitest'
import { clientBody, lacksCallingCode, newClient, readBirthDate, valuesOfClient } from './clientForm'

// Length settles what a repeated 421 means. In "421421905123456" a whole number of 12 digits
// follows the given code, which is dropped; in "421421234567" only nine digits follow, so the
// second 421 belongs to the local number. "+352 421 012" has nine digits too, but its plus keeps
// 421 from being put before them.
it.each([
  ['421', null],
  ['', null],
  ['421 920 123 456', '+421920123456'],
  ['+421 920 123 456', '+421920123456'],
  ['0920/123 456', '+421920123456'],
  ['920 123 456', '+421920123456'],
  ['421 0920 123 456', '+421920123456'],
  ['421+421 920 123 456', '+421920123456'],
  ['00420 777 123 456', '+420777123456'],
  ['43 664 123 45 67', '+436641234567'],
  ['421421905123456', '+421905123456'], // pasted after the given calling code, as the next ones
  ['421420777123456', '+420777123456'],
  ['421+421 (0)905 123 456', '+421905123456'],
  ['421+43 (0)664 123 45 67', '+436641234567'],
  ['421\u202a+421 905\u2011123\u2011456\u202c', '+421905123456'],
  ['+421 0905 123 456', '+421905123456'],
  ['042/123 45 67', '+421421234567'],
  ['421 42 123 45 67', '+421421234567'],
  ['421 42 101 23 45', '+421421012345'],
  ['421421421234567', '+421421234567'],
  ['+352 421 012', '+352421012'],
])('sends the phone number typed as "%s" as %s', (phone, sent) => {
  expect(clientBody({ ...newClient('421', false), phone }, '421').phone).toBe(sent)
})

// `readBirthDate` returns a text that is no acceptable day unchanged, and `clientBody` then sends
// null for it.
it.each([
  ['29.02.2004', '2004-02-29'],
  ['31.02.2004', null],
  ['01.01.2999', null],
  ['20.04.0209', null],
  ['1.1', null],
])('sends the birth date typed as "%s" as %s', (text, sent) => {
  expect(clientBody({ ...newClient('', false), born_at: readBirthDate(text) }, '').born_at).toBe(sent)
})

it.each([
  ['', null],
  ['48 601 234 567', '+48601234567'],
  ['+48 601 234 567', '+48601234567'],
  ['0048 601 234 567', '+48601234567'],
  ['601 234 567', 'asked for'],
  ['0664 123 45 67', 'asked for'],
  ['(0)664 123 45 67', 'asked for'],
  ['\u202a+48 601 234 567\u202c', '+48601234567'],
])('where the calling code is not known, "%s" is %s', (phone, outcome) => {
  const { phone: sent } = clientBody({ ...newClient('', false), phone }, '')
  // The question comes first because `clientBody` refuses nothing: it would turn "601 234 567"
  // into "+601234567".
  expect(lacksCallingCode(phone, '') ? 'asked for' : sent).toBe(outcome)
})

// Nine digits would otherwise be asked for a calling code, or be sent as "+421376312345". Being
// equal to the stored number without its plus exempts them from both.
it('accepts an unchanged phone number, and sends it as it was stored', () => {
  expect(lacksCallingCode('376312345', '', '+376312345')).toBe(false)
  expect(clientBody({ ...newClient('', false), phone: '376312345' }, '421', '+376312345').phone).toBe('+376312345')
})

it('changes nothing when a client is opened and saved', () => {
  const person = {
    name: 'Eva',
    email: null,
    gender: 'woman',
    phone: '+421920123456',
    born_at: '2004-02-29',
    address: null,
  }
  const settings = { period_bypass: 1, geolocation_enabled: 0, reservation_priority: 1, note: null }
  const client = { user: person, categories: [{ id: 3 }], ...settings } as Parameters<typeof valuesOfClient>[0]
  // No stored number is passed, so the phone is really put together again from its digits instead
  // of being handed through.
  const { phone, born_at, categories, period_bypass, geolocation_enabled } = clientBody(valuesOfClient(client), '421')
  expect({ phone, born_at, categories, period_bypass, geolocation_enabled }).toEqual({
    ...{ phone: '+421920123456', born_at: '2004-02-29', categories: [3] },
    ...{ period_bypass: 1, geolocation_enabled: 0 },
  })
})

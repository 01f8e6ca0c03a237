import { expect, it, vi } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import { bus } from './bus'
import { tellFailure } from './failures'
import { http } from './http'

const outage = [['We are currently having a problem connecting to our servers']]
const errors = { password: ['Too short'] }

it.each([
  { answer: 'silence', told: outage, toldWithText: outage },
  { answer: { status: 503 }, told: outage, toldWithText: outage },
  { answer: { status: 422, data: { errors } }, told: errors, toldWithText: [['The passwords do not match']] },
] as const)('tells a failure as what it is: %j', async ({ answer, told, toldWithText }) => {
  fakeService({ 'POST password': answer })
  const heard = vi.fn()
  bus.on('notifyActionError', heard)
  await http.post('password').catch((error) => {
    tellFailure(error)
    tellFailure(error, 'passwords_does_not_match')
  })
  expect(heard.mock.calls).toEqual([[told], [toldWithText]])
})

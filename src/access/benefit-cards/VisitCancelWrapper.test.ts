/*
 * Checks the countdown for cancelling a visit, with a fake clock in place of real waiting.
 */
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import VisitCancelWrapper from './VisitCancelWrapper.vue'

// Later tests would otherwise inherit the stopped clock.
afterEach(() => void vi.useRealTimers())

const global = { stubs: ['router-link'] }

it('counts down how long a visit can be cancelled, and then disables the button', async () => {
  vi.useFakeTimers()
  // The clock must be faked before this, so that `endsAt` and the countdown share it.
  const visit = mount(VisitCancelWrapper, { props: { endsAt: Date.now() + 61_000, cancel: async () => {} }, global })
  const button = visit.find('button')
  expect(visit.text()).toBe('Cancellation possible 1m 1s')

  await vi.advanceTimersByTimeAsync(2000)
  expect(visit.text()).toBe('Cancellation possible 0m 59s')
  expect(button.attributes('aria-disabled')).toBe(undefined)

  // 2 + 59 seconds use up the 61 exactly, so this tests the very moment of expiry.
  await vi.advanceTimersByTimeAsync(59_000)
  expect(visit.text()).toBe('Cancellation is no longer possible')
  expect(button.attributes('aria-disabled')).toBe('true')
})

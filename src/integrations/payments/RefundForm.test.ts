import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { AxiosError } from 'axios'
import RefundForm from './RefundForm.vue'

/** The form for a payment of 100.00 EUR. A refund is under way until the test ends it by `answer`. */
function open() {
  const source = reactive({ loading: false, failure: undefined as unknown, load: vi.fn(), renew: vi.fn() })
  let answer: Record<'now' | 'fail', (result: unknown) => void>
  const refund = vi.fn(
    () => new Promise<never>((now, fail) => (answer = { now: now as (result: unknown) => void, fail })),
  )
  const paid = { id: 1, amount: 10_000, refunded: 0, currency: 'eur' }
  const form = mount(RefundForm, { props: { paid, source, refund }, attachTo: document.body })
  const tick = form.get<HTMLInputElement>('input[type=checkbox]')
  const amount = form.get<HTMLInputElement>('input:not([type=checkbox])')
  const isReady = () => !form.get<HTMLButtonElement>('button[type=submit]').element.disabled
  async function submit() {
    await form.get('form').trigger('submit')
    await flushPromises()
  }
  return { form, source, refund, paid, tick, amount, isReady, submit, answer: () => answer }
}

it('refunds half of a payment once, though the other half is just as much', async () => {
  const { form, source, refund, paid, tick, amount, isReady, submit, answer } = open()
  expect(amount.element.value).toBe('100.00')
  await tick.setValue(true)
  await amount.setValue('50')
  expect(tick.element.checked).toBe(false)
  await submit()
  expect(refund).not.toHaveBeenCalled()

  await tick.setValue(true)
  expect(isReady()).toBe(true)
  form.get<HTMLElement>('button[type=submit]').element.focus()
  await submit()
  await submit()
  source.loading = true
  answer().now({ data: {} })
  await flushPromises()
  expect(refund.mock.calls).toEqual([[50]])
  expect(tick.element.checked).toBe(false)
  expect(document.activeElement).toBe(amount.element)

  await tick.setValue(true) // the new amounts are on their way
  expect(isReady()).toBe(false)
  await submit()
  await form.setProps({ paid: { ...paid, refunded: 5_000 } })
  source.loading = false
  await flushPromises()
  expect(tick.element.checked).toBe(false)
  await submit()
  expect(refund).toHaveBeenCalledTimes(1)
})

it('asks for the amounts and a new confirmation when no answer came', async () => {
  const { source, refund, tick, isReady, submit, answer } = open()
  await tick.setValue(true)
  await submit()
  source.load.mockClear()
  answer().fail(new AxiosError('Network Error', 'ERR_NETWORK', { method: 'post', hasLeft: true } as never))
  await flushPromises()
  expect(source.load).toHaveBeenCalled()
  expect(tick.element.checked).toBe(false)

  source.failure = new Error('still no answer')
  await tick.setValue(true)
  expect(isReady()).toBe(false)
  await submit()
  expect(refund).toHaveBeenCalledTimes(1)
})

it('does not repeat a refund that was made elsewhere since the form was opened', async () => {
  const { form, source, refund, paid, tick, amount, submit } = open()
  await amount.setValue('10')
  await tick.setValue(true)
  source.renew.mockImplementationOnce(() => form.setProps({ paid: { ...paid, refunded: 1_000 } }))
  await submit()
  expect(refund).not.toHaveBeenCalled()
  expect([tick.element.checked, amount.element.value]).toEqual([false, '90.00'])
})

it('waits for a refund that is under way, also when it was closed and opened again', async () => {
  const first = open()
  await first.tick.setValue(true)
  await first.submit()
  first.form.unmount()

  const again = open()
  expect(again.tick.element.disabled).toBe(true)
  first.answer().now({ data: {} })
  await flushPromises()
  expect(again.tick.element.disabled).toBe(false)
})

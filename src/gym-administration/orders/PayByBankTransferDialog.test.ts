import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { bus } from '@/platform/bus'
import type { GymOrder } from '@/store/gym-orders'
import PayByBankTransferDialog from './PayByBankTransferDialog.vue'

it('shows the payment details, and copies them without spaces and currency signs', async () => {
  vi.stubEnv('VITE_PAYEE_NAME', 'Payee')
  vi.stubEnv('VITE_PAYEE_IBAN', 'SK0011112222')
  vi.stubEnv('VITE_PAYEE_SWIFT', 'XXXXSKXX')
  const writeText = vi.fn(async () => {})
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue({ writeText } as unknown as Clipboard)

  mount(PayByBankTransferDialog, { attachTo: document.body })
  for (const number of [2613, 2614]) bus.emit('showPayByBankTransferDialog', { number, total_price: 450 } as GymOrder)
  await nextTick()
  const values = [...document.querySelectorAll<HTMLElement>('.copy-text')]
  expect(values.map(({ textContent }) => textContent!.trim())).toEqual([
    'Payee',
    'SK00 1111 2222',
    'XXXXSKXX',
    'EURO',
    '450.00\u00a0€',
    '2614',
  ])
  for (const value of values) value.click()
  expect(writeText.mock.calls.flat()).toEqual(['Payee', 'SK0011112222', 'XXXXSKXX', 'EUR', '450', '2614'])
})

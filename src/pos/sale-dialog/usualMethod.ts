import { useOptions } from '@/core/options'
import { storage } from '@/core/storage'
import type { ReceiptType } from '@/store/receipts'

const keyOf = (type: ReceiptType) => `defaultPaymentMethod-${type}`

/** How this device is mostly paid, as long as the gym takes that. */
export function usualMethod(type: ReceiptType) {
  const methods = useOptions().paymentMethods.map(({ value }) => value)
  const usual = storage.get<string>(keyOf(type)) ?? 'cash'
  return methods.includes(usual) ? usual : (methods[0] ?? 'cash')
}

export const keepMethod = (type: ReceiptType, method: string) => storage.set(keyOf(type), method)

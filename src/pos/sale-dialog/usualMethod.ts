import { useOptions } from '@/core/options'
import { storage } from '@/core/storage'
import type { ReceiptType } from '@/store/receipts'

const keyOf = (type: ReceiptType) => `defaultPaymentMethod-${type}`

/** How this device is mostly paid, as long as the gym takes that. */
export const usualMethod = (type: ReceiptType) => useOptions().takenMethod(storage.get<string>(keyOf(type)) ?? 'cash')

export const keepMethod = (type: ReceiptType, method: string) => storage.set(keyOf(type), method)

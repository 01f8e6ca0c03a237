import { useOptions } from '@/core/options'
import { storage } from '@/core/storage'
import type { ReceiptType } from '@/store/receipts'

const keyOf = (type: ReceiptType) => `defaultPaymentMethod-${type}`

/** What somebody has chosen for an account, else how this device is mostly paid, as long as the gym takes that. */
export const usualMethod = (type: ReceiptType, chosen?: string | null) =>
  useOptions().takenMethod(chosen || storage.get<string>(keyOf(type)))

export const keepMethod = (type: ReceiptType, method: string) => storage.set(keyOf(type), method)

import { useOptions } from '@/core/options'
import { storage } from '@/platform/storage'
import type { ReceiptType } from '@/store/receipts'

const keyOf = (type: ReceiptType) => `defaultPaymentMethod-${type}`

/**
 * The payment method that is proposed: the one stored with the account, else the usual one of this device. If the gym
 * doesn't take it, another one.
 */
export const usualMethod = (type: ReceiptType, chosen?: string | null) =>
  useOptions().takenMethod(chosen || storage.get<string>(keyOf(type)))

export const keepMethod = (type: ReceiptType, method: string) => storage.set(keyOf(type), method)

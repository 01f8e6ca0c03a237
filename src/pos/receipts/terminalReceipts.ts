import type { WordlinePrintData } from '@/store/orders'

export type TerminalReceipt = WordlinePrintData['receipts'][number]

/** Which copies are wanted. */
export interface Copies {
  merchant: boolean
  cardholder: boolean
}

const read = (data: unknown) => (typeof data === 'string' ? JSON.parse(data) : data)

/**
 * The receipts in the data of a terminal. The data, or the list in it, may be JSON text. If it can't be read, there are
 * no receipts.
 */
export function receiptsOf(data: unknown): TerminalReceipt[] {
  try {
    const receipts = read(read(data).receipts)
    return Array.isArray(receipts) ? receipts : []
  } catch {
    return []
  }
}

const isFor = (name: keyof Copies) => (receipt: TerminalReceipt) => receipt?.recipient?.name === name

export const hasCardholderCopy = (receipts: TerminalReceipt[]) => receipts.some(isFor('cardholder'))

/** The copies that are wanted. Receipts for anybody else are never printed. */
export const chosenReceipts = (receipts: TerminalReceipt[], { merchant, cardholder }: Copies) =>
  receipts.filter((receipt) => (merchant && isFor('merchant')(receipt)) || (cardholder && isFor('cardholder')(receipt)))

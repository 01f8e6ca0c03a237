import type { WordlinePrintData } from '@/store/orders'

export type TerminalReceipt = WordlinePrintData['receipts'][number]

/** Which copies are wanted. */
export interface Copies {
  merchant: boolean
  cardholder: boolean
}

const read = (data: unknown) => (typeof data === 'string' ? JSON.parse(data) : data)

/** What a terminal has printed. The whole, or its list, may be a JSON text; of what can't be read there is nothing. */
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

/** Those that are wanted. One for anybody else is nobody's. */
export const chosenReceipts = (receipts: TerminalReceipt[], { merchant, cardholder }: Copies) =>
  receipts.filter((receipt) => (merchant && isFor('merchant')(receipt)) || (cardholder && isFor('cardholder')(receipt)))

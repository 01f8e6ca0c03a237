import { shallowReactive } from 'vue'

/** How long a terminal waits for the card, and a little more. */
export const PATIENCE = 63_000

export type TerminalKind = 'dotypay' | 'wordline'

/** The payments whose cards are awaited, with the last time that a terminal asked for them. */
const awaited = shallowReactive(new Map<string, symbol>())

/** A terminal waits for the card: nobody may start this payment again now. */
export const isAwaited = (kind: TerminalKind, id: number) => awaited.has(`${kind} ${id}`)

export function awaitCard(kind: TerminalKind, id: number) {
  const start = Symbol()
  awaited.set(`${kind} ${id}`, start)
  setTimeout(() => awaited.get(`${kind} ${id}`) === start && stopAwaiting(kind, id), PATIENCE)
}

export const stopAwaiting = (kind: TerminalKind, id: number) => awaited.delete(`${kind} ${id}`)

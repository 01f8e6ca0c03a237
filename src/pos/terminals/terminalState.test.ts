/*
 * Feeds a table of terminal states through `describeTerminal` and compares the whole description:
 * wording, colour class and details. The expected words are the displayed texts, so a changed
 * translation fails here as well.
 */
import { expect, it } from 'vitest'
import type { DotypayTerminalStatus } from '@/store/dotypay'
import { describeTerminal } from './terminalState'

/**
 * Each row holds the status, then the text, the colour class and the details. The last row mixes a
 * busy terminal with a broken printer: the error colour must win over the warning.
 */
const states: [DotypayTerminalStatus | 'loading' | null, string, string?, string?][] = [
  ['loading', 'Checking the terminal status'],
  [null, 'Dotypay Connection failed', 'text-error'],
  ['terminal_mismatch', 'No terminal found', 'text-warning'],
  [
    { GlobalStatus: 'OK', PrinterStatusType: 'OK' },
    'Terminal connected',
    undefined,
    'Terminal status - OK Printer status - OK',
  ],
  [
    { GlobalStatus: 'Busy', PrinterStatusType: 'OK' },
    'Terminal connected',
    'text-warning',
    'Terminal status - Busy Printer status - OK',
  ],
  [
    { GlobalStatus: 'OK', PrinterStatusType: 'PaperLow' },
    'Terminal connected',
    'text-warning',
    'Terminal status - OK Printer status - Short paper',
  ],
  [
    { GlobalStatus: 'Unreachable', PrinterStatusType: 'OK' },
    'Terminal connected',
    'text-error',
    'Terminal status - Unavailable Printer status - OK',
  ],
  [
    { GlobalStatus: 'Busy', PrinterStatusType: 'OutOfOrder' },
    'Terminal connected',
    'text-error',
    'Terminal status - Busy Printer status - Out of order',
  ],
]
// `toEqual` ignores keys that are undefined, so rows without a class or details also match results
// that lack those keys.
it.each(states)('%j is "%s" (%s)', (status, text, look, details) => {
  expect(describeTerminal(status)).toEqual({ text, look, details })
})

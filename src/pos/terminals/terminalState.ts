/*
 * Turns a terminal's state into display data in two stages: states without a report return early
 * with a text, and a full report is then rated by its worse half.
 */
import { t } from '@/platform/texts'
import type { DotypayTerminalStatus } from '@/store/dotypay'

/** Describes the card terminal's state by a text and, in `look`, a class for its colour. */
export function describeTerminal(status: DotypayTerminalStatus | 'loading' | null) {
  // This has to come before the `typeof` check below, which would take 'loading' for an error
  // code.
  if (status === 'loading') return { text: t('checking_terminal_status') }
  if (!status) return { text: t('dotypay_terminal_states.connection_error'), look: 'text-error' }
  if (typeof status === 'string') return { text: t(`dotypay_terminal_states.${status}`), look: 'text-warning' }

  const { GlobalStatus, PrinterStatusType } = status
  // One broken half is enough: Busy with OutOfOrder gives 'text-error', while Busy with a printer
  // that is OK gives 'text-warning'.
  const isBroken = GlobalStatus === 'Unreachable' || PrinterStatusType === 'OutOfOrder'
  const isFine = GlobalStatus === 'OK' && PrinterStatusType === 'OK'
  const parts = [
    `${t('dotypay_terminal_states.GlobalStatus.text')} - ${t(`dotypay_terminal_states.GlobalStatus.${GlobalStatus}`)}`,
    `${t('dotypay_terminal_states.PrinterStatusType.text')} - ${t(`dotypay_terminal_states.PrinterStatusType.${PrinterStatusType}`)}`,
  ]
  return {
    text: t('dotypay_terminal_states.success'),
    look: isBroken ? 'text-error' : isFine ? undefined : 'text-warning',
    details: parts.join(' '),
  }
}

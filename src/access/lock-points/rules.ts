import { dayName } from '@/core/options'
import { openPrintWindow } from '@/core/print'
import { t } from '@/platform/texts'
import type { AccessModifier } from '@/store/lock-points'

export const actionText = (action: AccessModifier['action']) => t(`lock_points_access_modifiers_actions.${action}`)

/** "Su, We" */
export const daysText = (days: number[]) => days.map((day) => dayName(day).slice(0, 2)).join(', ')

/** The content of a rule's QR code. Lock points expect exactly this text. */
const accessCode = ({ uuid }: Pick<AccessModifier, 'uuid'>) =>
  JSON.stringify({ access_type: 'qr_access_only', access_token: uuid })

export const printAccessCode = (rule: AccessModifier) =>
  openPrintWindow('/print/qr-code', { title: rule.name ?? '' }, accessCode(rule))

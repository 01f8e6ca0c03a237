import type { Alert } from '@/core/alerts'
import { errorsOf, isRefusal, refusalCodeOf } from '@/platform/http'
import { hasText, t } from '@/platform/texts'
import { useMultisport, type BenefitStatus } from '@/store/multisport'

/** Why MultiSport refuses a card. Undefined for other failures, such as a missing answer. */
export function multisportRefusal(error: unknown): string | undefined {
  const key = `multisport_statuses.${refusalCodeOf(error)}`
  if (hasText(key)) return t(key)
  if (isRefusal(error)) return Object.values(errorsOf(error) ?? {}).flat()[0] ?? t('an_error_occured_short')
}

const outcomes: Record<BenefitStatus, () => Alert> = {
  attendance_successful: () => ({
    kind: 'success',
    title: t('check_in_successful'),
    text: t('attendance_was_recorder_in_multisport_and_kavoro'),
  }),
  attendance_action: () => ({
    kind: 'warning',
    title: t('check_in_partially_successful'),
    text: t('attendance_was_recorded_in_multisport_but_not_in_kavoro'),
  }),
}

/** Registers a visit. `onUnknown` is called if MultiSport has recorded it, but no client of the gym was checked in. */
export async function registerVisit(code: string, service: string, onUnknown: () => void): Promise<Alert | undefined> {
  try {
    const { status } = (await useMultisport().registerVisit([code, service])).data
    if (status === 'attendance_action') onUnknown()
    return outcomes[status]?.()
  } catch (error) {
    const text = multisportRefusal(error)
    if (!text) throw error
    return { kind: 'error', title: t('check_in_failed'), text }
  }
}

/** Tells whose card it is. */
export async function checkCard(code: string): Promise<Alert> {
  const { client } = (await useMultisport().checkCardStatus([code])).data
  if (!client) return { kind: 'error', title: t('card_inactive'), text: t('this_card_is_not_linked_to_a_client') }
  const { name, email } = client.user ?? {}
  const who = name ? [name, email].filter(Boolean).join(' ') : t('unknown')
  return { kind: 'success', title: t('you_can_use_this_card_to_check_in'), text: `${t('client')} KAVORO - ${who}` }
}

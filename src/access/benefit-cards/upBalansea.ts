import type { Alert } from '@/core/alerts'
import { isRefusal } from '@/platform/http'
import { storage } from '@/platform/storage'
import { t } from '@/platform/texts'
import type { BenefitStatus } from '@/store/multisport'
import { useUpBalansea } from '@/store/up-balansea'

/** Somebody with a card of the scheme, who waits for staff to decide. */
export interface Entry {
  /** What the scanner or the camera has read. */
  code: string
  /** Null as long as the card isn't linked to a client. */
  clientId: number | null
  clientName: string | null
  identifier: string
  extraPayment: number | string | null
}

/** This device's registration, when it has one. */
export const appToken = () => storage.get<string>('upBalanseaAppToken')

const outcomes: Record<BenefitStatus, () => Alert> = {
  attendance_successful: () => ({
    kind: 'success',
    title: t('check_in_successful'),
    text: t('attendance_was_recorder_in_up_balansea_and_kavoro'),
  }),
  attendance_action: () => ({
    kind: 'warning',
    title: t('check_in_partially_successful'),
    text: t('attendance_was_recorded_in_up_balansea_but_not_in_kavoro'),
  }),
}

/** Turns a refusal into a message. Other failures are thrown, since the entry may have been registered all the same. */
export async function orRefusal(request: Promise<Alert | undefined>): Promise<Alert | undefined> {
  try {
    return await request
  } catch (error) {
    if (!isRefusal(error)) throw error
    return { kind: 'error', title: t('check_in_failed') }
  }
}

export async function askForEntry(code: string): Promise<Entry> {
  const { data } = await useUpBalansea().registerEntry([code, appToken()])
  return {
    code,
    clientId: data.client_id ?? null,
    clientName: data.client_name ?? null,
    identifier: data.up_balansea_identifier,
    extraPayment: data.extra_payment ?? null,
  }
}

/** Approves an entry. If the card isn't linked to a client yet, it is linked to the chosen one. */
export async function confirmEntry({ code, clientId, identifier }: Entry, chosenId: number | null) {
  const link = clientId ? null : identifier
  const { data } = await useUpBalansea().confirmEntry([code, appToken(), clientId ?? chosenId, link])
  return outcomes[data.status]?.()
}

export async function rejectEntry({ code }: Entry): Promise<Alert> {
  await useUpBalansea().rejectEntry([code, appToken()])
  return { kind: 'warning', title: t('check_in_cancelled'), text: t('attendance_was_cancelled') }
}

import { defineStore } from 'pinia'
import { ref } from 'vue'
import { bodyOf, http, path, type Answer, type Messages, type Values } from '@/platform/http'
import { ofGym } from './index'

/** What the gym offers to holders of the benefit card. */
export interface MultisportService {
  serviceUUID: string
  name: string
}

export interface MultisportVisit {
  visitUUID: string
  clientNameOnCard: string
  cardNumber: string
  serviceName: string
  timeStamp: string
  /** How long it can still be cancelled. */
  secondsLeft?: number
}

/**
 * Whether a visit with a benefit card was also recorded as a check-in to the gym, or only with the company behind the
 * card.
 */
export type BenefitStatus = 'attendance_successful' | 'attendance_action'

interface Credentials {
  id: number
  client_id: string
  client_secret: string
}

/** In the order in which they are saved. */
export const multisportConnectionKeys = [
  'multisport_token_connect_facility_account_uuid',
  'multisport_token_connect_facility_client_id',
  'multisport_token_connect_facility_client_secret',
  'multisport_token_connect_partner_client_id',
  'multisport_token_connect_partner_client_secret',
] as const
export type MultisportConnectionBody = Record<(typeof multisportConnectionKeys)[number], string>

export const useMultisport = defineStore('multisport', () => ({
  /** Loaded once for the gym. */
  multisportServices: ofGym<MultisportService[]>([]),
  multisportServicesLoadedAt: ofGym<Date | null>(null),
  /** The menu shows something that staff have to read, so a press beside it doesn't close it. */
  lockedMultisportDialog: ref(false),

  getMultisportConnect: (): Answer<{
    multisport_token_connect_facility?: (Credentials & { account_uuid: string }) | null
    multisport_token_connect_partner?: Credentials | null
  }> => http.get('api/v2/owner/multisport/connect'),

  setMultisportConnect: (values: Values<MultisportConnectionBody, typeof multisportConnectionKeys>): Answer<Messages> =>
    http.put('api/v2/owner/multisport/connect', bodyOf(multisportConnectionKeys, values)),

  unsetMultisportConnect: (): Answer<Messages> => http.delete('api/v2/owner/multisport/connect'),

  getMultisportServices: (): Answer<{ services?: MultisportService[] }> => http.get('api/v2/owner/multisport/services'),

  getLast5Visits: (): Answer<{ last_5_visits: MultisportVisit[] }> => http.get('api/v2/owner/multisport/visits/last5'),

  getCancelableVisits: (): Answer<{ cancelable_visits: MultisportVisit[] }> =>
    http.get('api/v2/owner/multisport/visits/cancelable'),

  /** If the answer has no client, the card belongs to none. */
  checkCardStatus: ([cardNumber]: [cardNumber: string]): Answer<{
    client?: { user: { name: string; email: string | null } | null } | null
  }> => http.get(path`api/v2/owner/multisport/card/${cardNumber}/check`),

  /** When MultiSport refuses the card, `refusalCodeOf` reads the reason from the error. */
  registerVisit: ([barcode, service_uuid]: [cardNumber: string, serviceUuid: string]): Answer<{
    status: BenefitStatus
  }> => http.post('api/v2/owner/multisport/visits/register', { barcode, service_uuid }),

  deleteVisit: ([uuid]: [uuid: string]): Answer<Messages> => http.delete(path`api/v2/owner/multisport/visits/${uuid}`),
}))

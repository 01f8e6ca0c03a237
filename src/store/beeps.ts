import { defineStore } from 'pinia'
import { ref } from 'vue'
import { completed, http, path, type Answer, type Blank, type Messages } from '@/platform/http'
import type { Category } from './categories'
import type { ProductLine } from './client-activities'
import type { ModuleType } from './modules'

export type BeepStatus = 'active' | 'notActive' | 'productselect' | 'ticketselect' | 'sauna' | 'solarium'

/** A check-in or check-out of a client. */
export interface Beep {
  id: number
  /** Stays the same when the check-in changes: its newer record replaces the older one. */
  pip_id: number
  user: {
    /** The client's id. */
    id: number
    user_id: number
    name: string
    /** The version of the picture. */
    image: string | null
    profile_picture_public_path: string | null
    gender: 'man' | 'woman'
  }
  inout: 'in' | 'out'
  status: BeepStatus
  /** "manual", "mobile", "automatic", "lockpoint" or "ttlock"; anything else is a card reader. */
  method: string
  created_at: string
  flags: string[]
  appliedRules: { name: string }[]
  rewards: string[]
  ticket_name: string | null
  /** Set when the membership belongs to another gym of the franchise. */
  foreign_ticket: unknown
  /** Set when the membership belongs to another client. */
  shared_ticket: unknown
  multisport_visit_uuid: string | null
  up_balansea_visit_uuid: string | null
  categories: Category[]
  locker_number: number | null
  locker_group_name: string | null
  /** The group's id. */
  locker_group: number | null
  /** Set on a check-in once the client has checked out. */
  pip_link: unknown
  products?: ProductLine[] | null
  /** The account that was still open when the client checked out. */
  receipt?: { id: number; products: ProductLine[] } | null
  note: string | null
  notes: string[]
}

/**
 * What a check-in may lack. A push mostly comes without its lists; and a check-in stays when its client is deleted, and
 * then has nobody.
 */
export const blankBeep = {
  user: { id: 0, user_id: 0, name: '-', gender: 'man' },
  ...{ flags: [], appliedRules: [], rewards: [], categories: [], notes: [] },
} satisfies Blank<Beep>

/** A client who asks in the members' app to be let in. */
export interface BeepRequest {
  id: number
  /** The client, or null once the client was deleted. */
  requestable: { id: number; user: { name: string } | null } | null
  created_at: string
}

export const useBeeps = defineStore('beeps', () => ({
  /**
   * A card was read by the desk's scanner. If no client has it, the registration that opens also fills in its number.
   */
  eanCardScanned: ref(false),
  /** The scanned codes. They tell whether an unknown card was scanned here, or read at a door meanwhile. */
  scannedCodes: ref<string[]>([]),

  getBeepsHistory: ([date]: [date: string]): Answer<{ beeps: Beep[] }> =>
    completed(http.get(path`api/v2/manager/beep/history/${date}`), { beeps: [blankBeep] }),

  getBeep: ([id]: [id: number]): Answer<{ beep: Beep }> =>
    completed(http.get(path`api/v2/manager/beep/${id}`), { beep: blankBeep }),

  /** Checks in as a card reader does. The check-in itself arrives as a push. */
  makeBeep: ([gymUuid, card, method]: [gymUuid: string, card: string, method?: 'manual' | null]): Answer =>
    http.post(path`api/v1/reader/pip/${gymUuid}/${card}` + (method ? path`/${method}` : '')),

  /** Checks in, or out when the client is inside. A refusal is no failure, but an answer with `success` false. */
  manualBeep: ([clientId]: [clientId: number]): Answer<{ success: boolean; pip_status_text?: string }> =>
    http.get(path`api/v2/manager/beep/manual/${clientId}`, { acts: true }),

  /** Counts a visitor who isn't a client, and sells what goes with the visit. */
  evideNonClientAttendance: ([gender, products]: [
    gender: 'men' | 'women',
    products: { id: number; name: string; price: number | string; count: number; discount: number }[],
  ]): Answer => http.post('api/v2/manager/beep/nonclient/attendance', { gender, products }),

  handleBeepRequest: ([client_id, approve]: [clientId: number, approve: boolean]): Answer =>
    http.post('api/v2/manager/beep/requests/handle', { approve, client_id }),

  // ---- Choices that a check-in waits for, by its `pip_id` ----

  /** A refusal is no failure, but an answer with `success` false. */
  processTicketSelect: ([pip, ticket]: [pipId: number, ticketId: number]): Answer<{
    success: boolean
    status_text?: string
  }> => http.post('api/v2/manager/beep/process', { pip, ticket }),

  /** With "on", the membership's credit pays for the minutes. */
  processModuleSelect: ([pip, moduleId, type, minutes, asproduct]: [
    pipId: number,
    moduleId: number,
    type: ModuleType,
    minutes: string,
    fromCredit: 'on' | 'off',
  ]): Answer<Messages> =>
    http.post('api/v2/manager/beep/process', {
      pip,
      [type]: moduleId,
      minutes,
      asproduct,
    }),
}))

import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { BenefitStatus } from './multisport'

export interface UpBalanseaVisit {
  entry_id: number
  fullname: string
  service_name: string
  entry_time: string
}

/** The code of the member's card, and the token of this device's registration, when it has one. */
type Tokens = [cardToken: string, deviceToken: string | undefined]

export const useUpBalansea = defineStore('up-balansea', () => ({
  /** This device's registration. */
  upBalanseaConnect: shallowRef<object | null>(null),
  /** The menu shows something that staff have to read, so a press beside it doesn't close it. */
  lockedUpBalanseaDialog: ref(false),

  indexUpBalansea: (): Answer => http.get('api/v2/manager/up-balansea'),

  registerApp: ([uuid, manufacturer, model, device_info]: [
    uuid: string,
    manufacturer: string,
    model: string,
    deviceInfo: string,
  ]): Answer => http.post('api/v2/manager/up-balansea/register-app', { uuid, manufacturer, model, device_info }),

  checkCardStatus: ([token, app_token]: Tokens): Answer =>
    http.post('api/v2/manager/up-balansea/check', { token, app_token }, { harmless: true }),

  getCancelableVisits: (): Answer<{ cancelable_visits: UpBalanseaVisit[] }> =>
    http.get('api/v2/manager/up-balansea/visits/cancelable'),

  /** Asks for an entry, which staff then confirm or reject. */
  registerEntry: ([token, app_token]: Tokens): Answer<{
    /** Null while the card belongs to no client. */
    client_id?: number | null
    client_name?: string | null
    up_balansea_identifier: string
    extra_payment?: number | string | null
  }> => http.post('api/v2/manager/up-balansea/entries/register', { token, app_token }),

  /** The identifier links the card to the client. It is given only if the card belonged to no client. */
  confirmEntry: ([token, app_token, client_id, up_balansea_identifier]: [
    ...Tokens,
    clientId: number | null,
    identifier: string | null,
  ]): Answer<{ status: BenefitStatus }> =>
    http.post('api/v2/manager/up-balansea/entries/approve', { token, app_token, client_id, up_balansea_identifier }),

  rejectEntry: ([token, app_token]: Tokens): Answer =>
    http.post('api/v2/manager/up-balansea/entries/reject', { token, app_token }),

  cancelEntry: ([id, app_token]: [entryId: number, deviceToken: string | undefined]): Answer<Messages> =>
    http.post(path`api/v2/manager/up-balansea/entries/${id}/cancel`, { app_token }),
}))

import { defineStore } from 'pinia'
import { ref } from 'vue'
import { http, type Answer } from '@/platform/http'
import type { Client } from './clients'
import type { ClientParticipant, NonClientParticipant } from './event-participants'
import type { GymEvent } from './events'
import type { Reservation } from './reservables'

/** A client with a valid membership. */
export interface OfflineClient extends Client {
  name: string
  email: string | null
}

/** An event of the coming week. */
export interface OfflineEvent extends GymEvent {
  clients?: ClientParticipant[]
  non_clients?: NonClientParticipant[]
}

/** A booking of today or tomorrow. */
export interface OfflineReservation extends Reservation {
  reservable: { name: string } | null
}

/** What is known of the service's health and of the offline copy. */
export const useBackup = defineStore('backup', () => ({
  /** The status of the last fetch of the signed-in user, 599 without an answer. Above 500 the service is down. */
  serverStatus: ref(200),
  /** How many parts of the copy are being loaded. */
  pendingOfflineBackup: ref(0),
  /** When each part was loaded last, as "DD.MM.YYYY HH:mm". */
  latestClientsOfflineBackup: ref<string | null>(null),
  latestEventsOfflineBackup: ref<string | null>(null),
  latestReservationsOfflineBackup: ref<string | null>(null),

  getOfflineBackupClients: (): Answer<{ clients: OfflineClient[] }> =>
    http.get('api/v2/manager/offline-backup/clients'),

  getOfflineBackupEvents: (): Answer<{ events: OfflineEvent[] }> => http.get('api/v2/manager/offline-backup/events'),

  getOfflineBackupReservations: (): Answer<{ reservations: OfflineReservation[] }> =>
    http.get('api/v2/manager/offline-backup/reservations'),
}))

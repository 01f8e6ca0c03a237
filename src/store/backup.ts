import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What is known of the service's health and of the offline copy. */
export const useBackup = defineStore('backup', () => ({
  /** The status of the last fetch of the signed-in user, 599 without an answer. Above 500 the service is down. */
  serverStatus: ref(200),
}))

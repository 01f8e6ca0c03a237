import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What staff choose for one registration stays chosen for the next ones. */
export const useRegistrationChoices = defineStore('registrationChoices', () => ({
  paymentMethod: ref('cash'),
  /** Whether the new membership counts the visit that has already begun. */
  current: ref<0 | 1>(0),
  /** Offers the clients of the franchise while the name is typed. */
  searchesFranchise: ref(false),
}))

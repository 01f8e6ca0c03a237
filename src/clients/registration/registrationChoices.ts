import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What staff choose for one registration holds for the next ones, too. */
export const useRegistrationChoices = defineStore('registrationChoices', () => ({
  paymentMethod: ref('cash'),
  /** Counts the visit that has begun. */
  current: ref<0 | 1>(0),
  /** Offers the clients of the franchise while the name is typed. */
  searchesFranchise: ref(false),
}))

import { defineStore } from 'pinia'
import { shallowRef } from 'vue'

/** A drawer of cash; the default one has no id. */
export interface CashRegister {
  id: number | null
  name: string
}

export const useCashRegisterMovements = defineStore('cash-register-movements', () => ({
  /** The default register first. */
  globalCashRegisters: shallowRef<CashRegister[]>([]),
}))

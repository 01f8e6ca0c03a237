import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import { ofGym } from './index'
import type { Order } from './orders'
import type { Sale } from './sales'

/** A drawer of cash; the default one has no id. */
export interface CashRegister {
  id: number | null
  name: string
}

export interface CashRegisterMovement {
  id: number
  created_at: string
  /** Below zero when cash was taken out. */
  amount: number
  /** The cash before and after. */
  original_state: number
  final_state: number
  evided_by: { name: string } | null
  evided_by_id: number | null
  note: string | null
  /** What caused it: contains "Order" or "Sale"; null when somebody moved cash by hand. */
  movable_type: string | null
  movable: Order | Sale | null
}

export const useCashRegisterMovements = defineStore('cash-register-movements', () => ({
  /** The default register first. */
  globalCashRegisters: ofGym<CashRegister[]>([]),
  /** Where this desk puts the cash of its sales. */
  chosenCashRegister: ofGym<number | null>(null),

  getCashRegisterMovements: ([id, day]: [id: number | string | null, day?: string | null]): Answer<{
    cash_registers: CashRegister[]
    cash_register_movements: CashRegisterMovement[]
    last_movement: CashRegisterMovement | null
  }> => http.get(path`api/v2/manager/warehouse/cash-registers/${id}/movements` + (day ? path`/${day}` : '')),

  storeCashRegisterMovement: ([cash_register_id, amount, note]: [
    registerId: number | string | null,
    amount: number | string,
    note: string | null,
  ]): Answer<Messages> =>
    http.post('api/v2/manager/warehouse/cash-registers/movements', { cash_register_id, amount, note }),

  updateCashRegisterMovement: ([id, note]: [id: number, note: string | null]): Answer<Messages> =>
    http.put(path`api/v2/manager/warehouse/cash-registers/movements/${id}`, { note }),

  deleteCashRegisterMovement: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/warehouse/cash-registers/movements/${id}`),

  storeCashRegister: ([name]: [name: string]): Answer<Messages> =>
    http.post('api/v2/manager/warehouse/cash-registers', { name }),

  updateCashRegister: ([id, name]: [id: number, name: string]): Answer<Messages> =>
    http.put(path`api/v2/manager/warehouse/cash-registers/${id}`, { name }),

  deleteCashRegister: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/warehouse/cash-registers/${id}`),
}))

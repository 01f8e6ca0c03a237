import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { DotyposBranch } from './dotypos'

export type StaffAccountType = 'owner' | 'manager' | 'trainer'

/** What an owner may allow managers and trainers. */
export type StaffRight =
  | 'can_update_ticket_credit'
  | 'can_add_custom_ticket'
  | 'can_pause_ticket'
  | 'can_manage_global_events_calendar'
  | 'can_add_and_share_documents'
  | 'can_no_sale_evidence'
  | 'can_manipulate_employees'
  | 'can_manipulate_cash_register'
  | 'can_manipulate_stock'
  | 'can_see_products'
  | 'can_communicate'
  | 'can_see_graphs_and_stats'
  | 'stats_full_access'
  | 'change_price_of_products'

/** What an owner account may be denied. */
export type OwnerRestriction = 'can_not_see_graphs_and_stats' | 'stats_full_access_disabled'

export type StaffPermission = StaffRight | OwnerRestriction

/** A login of the gym's staff. */
export interface StaffAccount {
  /** The person's id. */
  id: number
  name: string
  email: string | null
  /** The service gives one to people without an e-mail address. */
  username: string | null
  created_at: string
  /** In how many browsers, and in how many apps, the person is signed in. */
  sessions: number
  tokens: number
  /** Set when the account belongs to a trainer of classes. */
  trainer: { id: number } | null
  account: {
    id: number
    type: StaffAccountType
    /** Holds "GymOwner" for an owner. */
    connectable_type: string
    connectable: {
      pin: string | null
      /** Rights; for an owner restrictions. */
      permissions: StaffPermission[]
      /** The categories that the account may give to clients. */
      categories: { name: string; pivot: { category_id: number } }[]
      dotypos_branch_id: number | '' | null
    }
  } | null
}

type StaffAccountValues = [
  name: string,
  email: string | null,
  permissions: StaffPermission[],
  categoryIds: number[],
  dotyposBranchId: number | '' | null,
]

const accountBody = ([name, email, permissions, categories, dotypos_branch_id]: StaffAccountValues) => ({
  name,
  email,
  permissions,
  categories,
  dotypos_branch_id,
})

/** The ids are those of the accounts, not of the people. */
export const useStaffAccounts = defineStore('staff-accounts', () => ({
  getStaffAccounts: (): Answer<{ staff_accounts: StaffAccount[]; dotypos_branches: DotyposBranch[] }> =>
    completed(http.get('api/v2/owner/settings/staff-accounts'), {
      staff_accounts: [{ created_at: '' }],
      dotypos_branches: [],
    }),

  storeStaffAccount: ([type, ...values]: [type: StaffAccountType, ...StaffAccountValues]): Answer<Messages> =>
    http.post('api/v2/owner/settings/staff-accounts', { type, ...accountBody(values) }),

  updateStaffAccount: ([id, ...values]: [id: number, ...StaffAccountValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/settings/staff-accounts/${id}`, accountBody(values)),

  /** The account gets a new PIN. */
  resetPin: ([id]: [id: number]): Answer<Messages> =>
    http.get(path`api/v2/owner/settings/staff-accounts/${id}/pin/reset`, { acts: true }),

  signOutOfAllDevices: ([id]: [id: number]): Answer<Messages> =>
    http.post(path`api/v2/owner/settings/staff-accounts/${id}/devices/sign-out`, undefined, { harmless: true }),

  deleteStaffAccount: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/settings/staff-accounts/${id}`),
}))

import type { OwnerRestriction, StaffAccountType, StaffPermission, StaffRight } from '@/store/staff-accounts'

/** What a manager or trainer can be allowed, in the order in which it is offered. */
export const gymManagerPermissions: StaffRight[] = [
  'can_update_ticket_credit',
  'can_add_custom_ticket',
  'can_pause_ticket',
  'can_manage_global_events_calendar',
  'can_add_and_share_documents',
  'can_no_sale_evidence',
  'can_manipulate_employees',
  'can_manipulate_cash_register',
  'can_manipulate_stock',
  'can_see_products',
  'can_communicate',
  'can_see_graphs_and_stats',
  'stats_full_access',
  'change_price_of_products',
]
/** What an owner can be denied. */
export const gymOwnerRestrictions: OwnerRestriction[] = ['can_not_see_graphs_and_stats', 'stats_full_access_disabled']

export const offeredTo = (type: StaffAccountType): StaffPermission[] =>
  type === 'owner' ? gymOwnerRestrictions : gymManagerPermissions

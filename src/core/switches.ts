import { defineStore } from 'pinia'
import { computed } from 'vue'
import { currentLanguage } from '@/platform/texts'
import { useRoot } from '@/store'
import type { GymSettings } from '@/store/settings'

/** The list that a setting holds as JSON text. */
export function listIn(setting: string | undefined): string[] {
  try {
    const list = JSON.parse(setting || '[]')
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** What the gym has turned on, and what it has chosen. */
export const useSwitches = defineStore('switches', () => {
  const root = useRoot()
  const on = (key: keyof GymSettings) => computed(() => Boolean(root.gymSettings[key]))
  const isCzechOrSlovak = (language?: string) => language === 'sk' || language === 'cs'

  const enableDoorAccess = on('door_access')
  const enableLockPoints = on('lock_points')
  const mayManagersUnlock = on('enable_manager_door_unlock')
  const isSocialDisabled = on('kavoro_social_disabled')

  return {
    enableEmployees: on('employees'),
    enableWarehouse: on('warehouse'),
    enableEvents: on('events'),
    enableReservables: on('reservables'),
    enableLockers: on('lockers'),
    enableGlobalProducts: on('global_products'),
    enablePrinting: on('printing'),
    enableDoorAccess,
    enableLockPoints,
    enableManagerDoorUnlock: computed(
      () => (enableDoorAccess.value || enableLockPoints.value) && mayManagersUnlock.value,
    ),
    enableSauna: on('sauna'),
    enableSolarium: on('solarium'),
    enableRewards: on('rewards'),
    enableShareDocuments: on('enable_share_documents'),
    enableShowCashReturnHelper: on('show_cash_return_helper'),
    enableHandleNonTicketReceipts: on('manual_handle_non_ticket_receipts'),
    enableComgatePayments: on('enable_comgate_payments'),
    enableStripePayments: computed(() => Boolean(root.myGym?.enable_stripe_payments)),
    enableKavoroSocial: computed(() => !isSocialDisabled.value),
    canEanQuickScan: on('ean_quick_scan'),
    canShowStockStatusDuringSell: on('show_stock_status_during_sell'),

    isVatPayer: on('tax_payer'),
    periodBypassDefault: on('period_bypass_default'),
    beepNotificationSettings: computed(() => root.gymSettings.beep_notification),
    eventsDeductEntersFromTicket: computed(() => root.gymSettings.events_deduct_enters_from_ticket),
    /** Empty: every payment method. */
    printReceiptPaymentMethods: computed(() => listIn(root.gymSettings.show_print_receipt_payment_methods)),
    /** Empty: every payment method. */
    defaultPaymentMethods: computed(() => listIn(root.gymSettings.default_payment_methods)),

    isFranchiseGym: computed(() => Boolean(root.myGym?.franchise_id)),
    /** Both the gym and the screen speak Czech or Slovak. */
    isCzechoSlovak: computed(() => isCzechOrSlovak(root.myGym?.locale) && isCzechOrSlovak(currentLanguage.value)),
  }
})

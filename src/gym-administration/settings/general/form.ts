import { listIn } from '@/core/switches'
import { isSameChoice } from '@/core/utilities'
import { settingsKeys, type SettingsAnswer, type SettingsBody } from '@/store/settings'

export const blank = Object.fromEntries(settingsKeys.map((key) => [key, null])) as unknown as SettingsBody

/**
 * The gym's settings as they are edited. A setting that the record lacks is shown with the value that the service
 * assumes.
 */
export function formOf({ settings, gym }: SettingsAnswer): SettingsBody {
  return {
    ...settings,
    currency: gym.currency,
    enable_stripe_payments: Number(gym.enable_stripe_payments),
    multi_pause_ticket: settings.multi_pause_ticket ?? '1',
    multi_ticket_ease_selection: settings.multi_ticket_ease_selection ?? '1',
    enable_no_tickets: isSameChoice(settings.disable_empty_tickets, '1') ? '0' : settings.enable_no_tickets,
    show_print_receipt_payment_methods: listIn(settings.show_print_receipt_payment_methods),
    default_payment_methods: listIn(settings.default_payment_methods),
    mandatory_client_fields: listIn(settings.mandatory_client_fields),
  }
}

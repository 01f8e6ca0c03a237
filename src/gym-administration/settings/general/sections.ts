import { computed } from 'vue'
import { currencies } from '@/core/currencies'
import { methodChoices } from '@/core/methodChoices'
import { communityName, useOptions, type Option } from '@/core/options'
import { useSwitches } from '@/core/switches'
import { isSameChoice } from '@/core/utilities'
import { counted, t, type TextKey } from '@/platform/texts'
import type { SettingsBody } from '@/store/settings'

type Key = keyof SettingsBody

/**
 * One setting. With `choices` it is a select, with a `kind` the field that this names, and otherwise a switch between
 * "1" and "0".
 */
export interface Setting {
  key: Key
  text: string
  choices?: Option[]
  kind?: 'several' | 'text' | 'number-switch'
  suffix?: string
  hint?: string
  disabled?: boolean
}

interface Section {
  title: string
  text?: string
  /** Settings that belong together are an array within this one. */
  settings: (Setting | Setting[])[]
}

type More = Partial<Omit<Setting, 'key' | 'text'>>

const toggle = (key: Key, text: TextKey, more?: More): Setting => ({ key, text: t(text), ...more })
const choice = (key: Key, text: TextKey, choices: Option[], more?: More) => toggle(key, text, { choices, ...more })

const option = (value: string | number, title: string): Option => ({ value: String(value), title })
const range = (from: number, to: number, step = 1) =>
  Array.from({ length: (to - from) / step + 1 }, (_, index) => from + index * step)

/** How long before and after the start of a class or booking somebody counts as present. */
const presenceMargins = () => [
  option(0, t('none_multiple')),
  ...range(5, 60, 5).map((minutes) => option(minutes, `${minutes}m`)),
  option(120, '2h'),
]
const reminders = () => [
  option(-1, t('disable_email_sending_completely')),
  option(0, t('none_multiple')),
  ...range(2, 12).map((hours) => option(hours * 60, `${hours}h`)),
  ...range(1, 4).map((days) => option(days * 1440, counted(days, 'days'))),
]

/** All that a gym can set, in the order in which it is shown. */
export function useSections(values: SettingsBody) {
  const options = useOptions()
  const switches = useSwitches()

  const ofMethods = (key: 'default_payment_methods' | 'show_print_receipt_payment_methods') =>
    choice(key, key, methodChoices(values[key] ?? []), { kind: 'several' })

  return computed<Section[]>(() => [
    {
      title: t('general_settings'),
      settings: [
        choice('currency', 'currency', currencies()),
        choice('date_format', 'date_format', [
          option('DD.MM.YYYY', '31.1.2000'),
          option('MM/DD/YYYY', '1/31/2000'),
          option('DD/MM/YYYY', '31/1/2000'),
        ]),
        choice('time_format', 'time_format', [option('12h', '12h'), option('24h', '24h')]),
        choice('week_start', 'week_start', [option(1, t('weekdays.monday')), option(0, t('weekdays.sunday'))]),
        choice('inout', 'in_out_payment', options.availableInouts),
        choice('auto_unbeep_hours', 'automatic_client_unbeep', [
          option(-1, t('never')),
          ...[1, 2, 3, 4, 11, 12, 13, 14].map((hours) => option(hours, `${hours} h`)),
        ]),
        toggle('multi_pause_ticket', 'enable_ticket_pause_multiple_times'),
        toggle('multi_ticket_ease_selection', 'ignore_credit_and_empty_membership_when_multiple'),
        toggle('disable_empty_tickets', 'disable_empty_tickets'),
        toggle('enable_no_tickets', 'enable_no_tickets', { disabled: isSameChoice(values.disable_empty_tickets, '1') }),
        toggle('period_bypass_default', 'period_bypass_default'),
      ],
    },
    {
      title: t('clients'),
      settings: [
        choice('ingym_visibility', 'who_can_see_number_of_clients_in_gym', [
          option('all', t('everyone')),
          option('clients', t('clients')),
          option('clients_period', t('clients_with_period_membership')),
          option('nobody', t('nobody')),
        ]),
        choice(
          'mandatory_client_fields',
          'client_registration_mandatory_fields',
          [option('phone_number', t('phone_number')), option('date_of_birth', t('date_of_birth'))],
          { kind: 'several' },
        ),
        toggle('clients_can_see_activity', 'clients_can_see_activity'),
        toggle('clients_can_see_purchases', 'clients_can_see_purchases'),
        toggle('disable_remote_client_registration', 'disable_remote_client_registration'),
      ],
    },
    {
      title: t('lockers'),
      settings: [
        toggle('lockers', 'enable_lockers'),
        ...(switches.enableLockers && isSameChoice(values.lockers, '1')
          ? [
              choice('lockers_full', 'evidence_after_all_lockers_are_occupied', [
                option('nolocker', t('evide_without_locker')),
                option('block', t('block_evidence')),
              ]),
            ]
          : []),
      ],
    },
    {
      title: t('reservations_and_events'),
      settings: [
        toggle('reservables', 'enable_reservations'),
        toggle('events', 'enable_events'),
        choice('events_maximum_recurring_sign_in', 'maximum_recurring_event_sign_in', [
          option(0, t('unlimited')),
          ...range(1, 5).map((times) => option(times, String(times))),
        ]),
        [
          choice(
            'events_mark_clients_as_present_deadline',
            'events_mark_clients_as_present_deadline',
            presenceMargins(),
          ),
          choice(
            'events_deduct_enters_from_ticket',
            'events_deduct_enters_from_ticket',
            [
              option('only_on_reservation', t('subtract_only_during_reservation')),
              option('always', t('subtract_during_check_in_and_also_reservation')),
              option('never', t('never')),
            ],
            values.events_deduct_enters_from_ticket === 'only_on_reservation'
              ? { hint: t('credit_will_be_subtracted_only_during_reservation') }
              : {},
          ),
        ],
        choice('access_points_minutes_offset', 'access_points_minutes_offset', presenceMargins()),
        choice('events_reminder_notification', 'events_reminder_notification', reminders()),
        toggle('default_events_profit_percentage', 'default_percentage_profit', { kind: 'text', suffix: '%' }),
        toggle('log_events_arrear', 'log_events_arrear'),
      ],
    },
    {
      title: t('warehousing'),
      settings: [
        choice(
          'cash_register_round_decimals',
          'round_cash_register_cash_for_decimals',
          options.cashRegisterRoundDecimals,
        ),
        ofMethods('default_payment_methods'),
        ofMethods('show_print_receipt_payment_methods'),
        toggle('warehouse', 'enable_warehousing'),
        toggle('global_products', 'show_global_warehouse_button'),
        toggle('dotypos_auto_print', 'automatically_print_receipt_after_client_leave'),
        toggle('ean_quick_scan', 'enable_fast_ean_scan'),
        toggle('printing', 'enable_manual_printing'),
        toggle('manual_handle_non_ticket_receipts', 'manually_close_non_membership_receipts'),
        toggle('show_stock_status_during_sell', 'show_current_stock_status_when_selling'),
        toggle('show_cash_return_helper', 'show_cash_return_helper_during_sale'),
        toggle('auto_open_receipt_on_locker_occupy', 'auto_open_receipt_on_locker_occupy'),
        toggle('auto_select_credit_ticket_on_purchase', 'auto_select_credit_ticket_on_purchase'),
        toggle('disable_client_products_auto_select', 'disable_client_products_auto_select'),
      ],
    },
    {
      title: t('modules'),
      settings: [
        toggle('sauna', 'enable_saunas'),
        toggle('solarium', 'enable_solarium'),
        toggle('multisport_auto_beep_out', 'auto_check_out_when_using_multisport'),
      ],
    },
    {
      title: t('connectable_services'),
      settings: [
        {
          key: 'enable_stripe_payments',
          text: `${t('enable_payment_gateway')} Stripe`,
          kind: 'number-switch',
        },
        { key: 'enable_comgate_payments', text: `${t('enable_payment_gateway')} Comgate` },
        toggle('door_access', 'enable_door_access_locks_management'),
        toggle('lock_points', 'enable_door_access_locks_management'),
        toggle('enable_manager_door_unlock', 'enable_door_unlock_to_managers'),
      ],
    },
    {
      title: t('unclasified'),
      settings: [
        choice('beep_notification', 'beep_notification', [
          option('inactive_membership', t('membership_unactive')),
          option('always', t('always')),
          option('never', t('never')),
        ]),
        toggle('policies_link', 'policies_link', { kind: 'text' }),
        toggle('ignore_new_card', 'ignore_new_card_beep'),
        toggle('rewards', 'enable_rewards_evidence'),
        toggle('tax_payer', 'company_is_vat_payer', { hint: t('if_you_are_vat_payer') }),
        toggle('mobile_beeps', 'enable_mobile_app_for_evidence'),
        toggle('enable_share_documents', 'breadcrumbs.shared-documents', {
          hint: t('you_can_share_documents_with_clients_and_categories'),
        }),
        toggle('employees', 'enable_employees_evidence'),
      ],
    },
    {
      title: communityName,
      text: t('kavoro_social_can_be_strong_tool_to_stay_connected_with_your_clients'),
      settings: [
        toggle('kavoro_social_disabled', 'disable_kavoro_social'),
        toggle('kavoro_social_disable_promotions', 'kavoro_social_disable_promotions', {
          hint: t('kavoro_social_disable_promotions_desc'),
          disabled: isSameChoice(values.kavoro_social_disabled, '1'),
        }),
      ],
    },
  ])
}

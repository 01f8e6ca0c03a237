import type { TextKey } from '@/platform/texts'

export interface Step {
  key: string
  icon: string
  title: TextKey
  text: TextKey
  /** The page on which the step is done. */
  to?: string
  /** For a step without a page: what a press opens, the form for a new client or the help. */
  does?: 'register' | 'help'
  /** Buttons that stand in the step itself. */
  controls?: 'staff-app' | 'members-app' | 'theme'
}

export const groups: { title: TextKey; text: TextKey; steps: Step[] }[] = [
  {
    title: 'gym_settings',
    text: 'perform_initial_settings_and_fill_in_the_necessary_info',
    steps: [
      {
        key: 'settings',
        icon: 'mdi-office-building-cog',
        title: 'settings',
        text: 'enable_all_of_your_prepaid_functions',
        to: '/gym/administration/settings?navigation=general',
      },
      {
        key: 'identity',
        icon: 'mdi-page-next',
        title: 'identity',
        text: 'fill_in_information_about_your_gym',
        to: '/gym/administration/settings?navigation=identity',
      },
      {
        key: 'user_accounts',
        icon: 'mdi-account-cog',
        title: 'user_accounts',
        text: 'create_accounts_for_your_employees',
        to: '/gym/employees?navigation=general',
      },
      {
        key: 'application_owners',
        icon: 'mdi-cellphone-nfc',
        title: 'mobile_application',
        text: 'explore_mobile_application_for_gym_owners',
        controls: 'staff-app',
      },
      {
        key: 'standalone_mode',
        icon: 'mdi-cog',
        title: 'standalone_mode',
        text: 'run_app_on_standalone_device_or_screen',
      },
    ],
  },
  {
    title: 'first_records',
    text: 'add_your_first_membership_and_register_new_client',
    steps: [
      {
        key: 'membership',
        icon: 'mdi-cards',
        title: 'breadcrumbs.tickets',
        text: 'create_first_membership_template',
        to: '/gym/tickets',
      },
      {
        key: 'clients',
        icon: 'mdi-account-group',
        title: 'clients',
        text: 'register_your_first_client',
        does: 'register',
      },
      {
        key: 'events',
        icon: 'mdi-calendar-check',
        title: 'events',
        text: 'create_first_event_in_reservation_system',
        to: '/gym/events',
      },
    ],
  },
  {
    title: 'explore',
    text: 'explore_more_options_in_kavoro',
    steps: [
      {
        key: 'app-theme',
        icon: 'mdi-weather-sunny',
        title: 'interface_theme',
        text: 'set_the_theme_by_your_preferences',
        controls: 'theme',
      },
      {
        key: 'application',
        icon: 'mdi-cellphone-nfc',
        title: 'mobile_application',
        text: 'explore_mobile_application_for_your_clients',
        controls: 'members-app',
      },
      {
        key: 'help',
        icon: 'mdi-help-circle',
        title: 'help',
        text: 'for_more_detailed_information_check_out_kavoro_docs',
        does: 'help',
      },
    ],
  },
]

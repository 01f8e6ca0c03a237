import { defineStore } from 'pinia'
import { computed } from 'vue'
import { t } from '@/platform/texts'
import { usePermissions } from './permissions'
import { useSwitches } from './switches'

/** One choice of a select, as the kit reads it. */
export interface Option<Value = string> {
  title: string
  value: Value
}

const option = <const Value>(value: Value, title: string): Option<Value> => ({ value, title })

/** The choices that several screens offer, in the language of the screen. */
export const useOptions = defineStore('options', () => {
  const switches = useSwitches()
  const permissions = usePermissions()

  const paymentMethods = computed(() => {
    const all: Option[] = [
      option('cash', t('cash_payment')),
      option('card_payment', t('card_payment')),
      option('bank_transfer', t('bank_transfer_payment')),
      option('voucher', 'Voucher'),
      option('voucher_sodexo', 'Sodexo'),
      option('voucher_edenred', 'Edenred'),
      option('voucher_benefit', 'Benefit'),
    ]
    if (permissions.isOwnerOrHasPermissionTo('can_no_sale_evidence'))
      all.push(option('internal_evidence', t('payment_methods.internal_evidence')))
    const { defaultPaymentMethods } = switches
    return defaultPaymentMethods.length ? all.filter(({ value }) => defaultPaymentMethods.includes(value)) : all
  })

  const globalTypeSelectFieldsWithoutPeriod = computed(() => [
    option('enters', t('ticket_types.enters')),
    option('credit', t('ticket_types.credit')),
  ])

  const globalTicketSaleEvidenceCustomTicketTypes = computed(() => {
    const mayHideSales = permissions.isOwner || permissions.isOwnerOrHasPermissionTo('can_no_sale_evidence')
    const types: Option<string | null>[] = [option(null, t('sell_with_profit_logging'))]
    return mayHideSales ? [...types, option('no_sale_evidence', t('no_sale_evidence'))] : types
  })

  const availableLocales = computed(() => [option('sk', 'Slovensky'), option('cs', 'Česky'), option('en', 'English')])

  const shortDateRanges = computed(() => [option('today', t('today')), option('yesterday', t('yesterday'))])
  const datePrettyfierItems = computed(() => [
    option(null, t('own_range')),
    ...shortDateRanges.value,
    option('last-7-days', t('last_7_days')),
    option('last-30-days', t('last_30_days')),
    option('this-month', t('this_month')),
    option('last-month', t('last_month')),
    option('this-year', t('this_year')),
    option('last-year', t('last_year')),
  ])

  return {
    /** By their numbers; 0 is Sunday. */
    days: computed(() => weekday_names_chronological.map((_, day) => option(day, dayName(day)))),

    // ---- Payments ----
    /** Those that the gym has chosen, or all if it has chosen none. */
    paymentMethods,
    /** The wanted payment method if the gym takes it, else the first one that it takes, mostly cash. */
    takenMethod: (wanted?: string | null) =>
      (paymentMethods.value.find(({ value }) => value === wanted) ?? paymentMethods.value[0])?.value ?? 'cash',
    paymentMethodsWithNull: computed(() => [option(null, t('not_selected')), ...paymentMethods.value]),
    paymentMethodsWithAll: computed(() => [option('all', t('all')), ...paymentMethods.value]),
    /** For filters: with the methods that no person chooses, such as online payments. */
    allPaymentMethods: computed(() => [
      option('credit_transaction', t('payment_methods.credit_transaction')),
      option('stripe', 'Stripe'),
      option('comgate', 'Comgate'),
      ...paymentMethods.value,
    ]),
    dotypayPaymentMethods: computed(() => [
      option('card_payment', t('card_payment')),
      option('voucher_sodexo', 'Sodexo'),
      option('voucher_edenred', 'Edenred'),
      option('voucher_benefit', 'Benefit'),
    ]),
    /** For orders of goods from the service. */
    orderPaymentMethods: computed(() => [
      option('card', t('card_payment')),
      option('bank_transfer', t('bank_transfer')),
    ]),

    // ---- Memberships, sales and products ----
    globalTypeSelectFields: computed(() => [
      option('period', t('ticket_types.period')),
      ...globalTypeSelectFieldsWithoutPeriod.value,
    ]),
    globalTypeSelectFieldsWithoutPeriod,
    globalTicketSaleEvidenceTypes: computed(() => [
      ...globalTicketSaleEvidenceCustomTicketTypes.value,
      ...(switches.enableWarehouse ? [option('add_to_receipt', t('add_to_user_account'))] : []),
    ]),
    globalTicketSaleEvidenceCustomTicketTypes,
    availableCardPaymentsForTickets: computed(() => [
      option(null, t('disabled')),
      option('allowed_self_charge', t('allowed_with_direct_charge')),
      option('allowed', `${t('allowed')} (${t('clients_can_only_renew_membership')})`),
      option('allowed_only_charged_once', t('allowed_only_charged_once')),
      option('allowed_only_for_blank_account', t('allowed_only_for_blank_account')),
    ]),
    availableRecurringPaymentsForTickets: computed(() => [
      option(null, t('disabled')),
      option('allowed', t('allowed')),
      option('mandatory', t('mandatory')),
    ]),
    availableTicketRestrictions: computed(() => [option('block_items_sale', t('block_items_sale'))]),
    rewardRepetition: computed(() => [
      option(0, t('reward_count.only_one_time')),
      option(1, t('reward_count.every_one_time')),
      option(2, t('reward_count.every_two_times')),
      option(3, t('reward_count.every_three_times')),
      option(4, t('reward_count.every_four_times')),
      option(5, t('reward_count.every_five_times')),
    ]),
    product_types: computed(() => [
      option('goods', t('product_types.goods')),
      option('goods_no_stock', t('product_types.goods_no_stock')),
      option('service', t('product_types.service')),
      option('ingredient', t('product_types.ingredient')),
    ]),
    movementTypes: computed(() => [option('deposit', t('deposit')), option('withdrawal', t('withdrawal'))]),
    cashRegisterRoundDecimals: computed(() => [
      option('0', `${t('round')} 2.45 -> 2.00`),
      option('1', `${t('round')} 2.44 -> 2.40`),
      option('2', `${t('round')} 2.44 -> 2.44`),
      option('5', `${t('round')} 2.44 -> 2.45 (SK)`),
    ]),

    // ---- People, check-ins and languages ----
    clientPriorities: computed(() => [
      option(null, t('none_multiple_male')),
      option('clients', t('all_clients')),
      option('marked_priority_clients', t('clients_with_marked_priority')),
    ]),
    gymUserTypes: computed(() => [
      option('manager', t('user_types.manager')),
      option('owner', t('user_types.owner')),
      option('trainer', t('user_types.trainer')),
    ]),
    availableInouts: computed(() => [option('in', t('beep_inouts.in')), option('out', t('beep_inouts.out'))]),
    availableLocales,
    availableLocalesWithNull: computed(() => [option('', t('all')), ...availableLocales.value]),
    /** What the members' feed sorts its posts into. */
    postCategories: computed(() => [
      option('gym-news', t('post_types.gym-news')),
      option('client-post', t('post_types.client-post')),
      option('question', t('post_types.question')),
      option('improvement', t('post_types.improvement')),
      option('story', t('post_types.story')),
      option('others', t('post_types.others')),
    ]),

    // ---- Named date ranges ----
    datePrettyfierItems,
    datePrettyfierSalesItems: computed(() =>
      permissions.isOwnerOrHasPermissionTo('stats_full_access') ? datePrettyfierItems.value : shortDateRanges.value,
    ),
  }
})

/** The VAT rates of Slovakia, Czechia and Poland, and older ones that records still have. */
export const taxFields = [0, 5, 8, 10, 12, 15, 19, 20, 21, 23].map((rate) => option(rate, `${rate}%`))

// ---- The operators' lists: what is shown is what is stored ----
export const marketingStatuses = ['created', 'registered', 'handling', 'idle', 'irresponsive', 'forbidden']
export const marketingEntryTags = ['fitness', 'wellness', 'fight-club', 'sport-center', 'yoga', 'dance-studio', 'other']
export const gymDefaultTypes = ['partner', 'external', 'unapproved']

// ---- Days of the week; their texts are "days.monday" and "weekdays.monday" ----
/** In the order in which they are shown; 0 is Sunday. */
export const weekdays = [1, 2, 3, 4, 5, 6, 0]
export const weekday_names_chronological = [
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
] as const
export const weekday_names = weekdays.map((day) => weekday_names_chronological[day]!)
/** "Sunday" for 0. */
export const dayName = (day: number) => t(`days.${weekday_names_chronological[day]!}`)

/** Every tool of the rich-text editor. */
export const fullToolbar = [
  [{ font: [] }],
  [{ header: [1, 2, 3, 4, 5, 6, false] }],
  [{ size: ['small', false, 'large', 'huge'] }],
  ['bold', 'italic', 'underline', 'strike'],
  [{ align: '' }, { align: 'center' }, { align: 'right' }, { align: 'justify' }],
  [{ header: 1 }, { header: 2 }],
  ['blockquote'],
  [{ list: 'ordered' }, { list: 'bullet' }, { list: 'check' }],
  [{ script: 'sub' }, { script: 'super' }],
  [{ indent: '-1' }, { indent: '+1' }],
  [{ color: [] }, { background: [] }],
  ['clean'],
]

/** Raise it with every piece of news about the client: the navigation then marks the news that a person hasn't seen. */
export const systemNewsCount = 40

/** What the members' feed is called, in every language. */
export const communityName = 'KAVORO Social'

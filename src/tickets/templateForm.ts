import type { useForm } from '@/core/form'
import { counted, t } from '@/platform/texts'
import type { TicketTemplate, TicketTemplateBody } from '@/store/tickets'

/** The fields that are the same in the form as in the template. */
type Shared = Pick<
  TicketTemplateBody,
  | 'name'
  | 'trigger'
  | 'locker_group_id'
  | 'card_payment'
  | 'recurring_payment'
  | 'tax'
  | 'identification'
  | 'categories'
>

/** A template as it is filled in: choices by their ids, switches on or off. */
export interface TemplateForm extends Shared {
  /** None as long as nothing is chosen. */
  type: TicketTemplate['type'] | null
  /** The code of an automatic validity, which the credit then holds too. */
  charge_modifier: number | null
  credit: number | string | null
  expires: boolean
  expiration_days: number | string | null
  price: number | string | null
  /** Absent until somebody chooses. */
  rules: number[] | undefined
  restrictions: string[]
  products: number[]
  /** Those of the products that are sold with every entry. */
  automatic: number[]
  show_manual: boolean
  products_mandatory: boolean
  one_time: boolean
  is_hidden: boolean
  sync_dotypos: boolean
  franchise: boolean
}

export type TemplateFields = ReturnType<typeof useForm<TemplateForm>>

/** A new template. It takes over from the latest one what a gym usually sets in the same way, such as the tax. */
export const newTemplate = (latest: TicketTemplate | null = null): TemplateForm => ({
  name: '',
  type: null,
  charge_modifier: null,
  credit: null,
  expires: false,
  expiration_days: null,
  price: null,
  tax: latest?.tax ?? 0,
  identification: '',
  trigger: null,
  locker_group_id: '',
  rules: undefined,
  categories: [],
  card_payment: null,
  recurring_payment: null,
  restrictions: [],
  products: [],
  automatic: [],
  show_manual: false,
  products_mandatory: false,
  one_time: false,
  is_hidden: false,
  sync_dotypos: Boolean(latest?.sync_dotypos),
  franchise: false,
})

const idsOf = (records: { id: number }[] | null | undefined) => (records ?? []).map(({ id }) => id)

export const formOf = (template: TicketTemplate): TemplateForm => ({
  ...template,
  expires: Number(template.expiration_days) > 0,
  rules: idsOf(template.rules),
  categories: idsOf(template.categories),
  restrictions: JSON.parse(template.restrictions || '[]') ?? [],
  products: (template.products ?? []).map(Number), // the service may give ids as texts
  automatic: idsOf(template.products_original?.filter(({ automatic }) => automatic)),
  show_manual: Boolean(template.show_manual),
  products_mandatory: Boolean(template.products_mandatory),
  one_time: Boolean(template.one_time),
  is_hidden: Boolean(template.is_hidden),
  sync_dotypos: Boolean(template.sync_dotypos),
  franchise: Boolean(template.franchise_id),
})

/** What the service gets. The products keep the order in which they are offered. */
export function bodyOf(form: TemplateForm, offered: { id: number }[]): TicketTemplateBody {
  return {
    ...form,
    type: form.type!,
    credit: Number(form.charge_modifier) || (form.credit ?? ''), // the service gives that code as a text
    expiration_days: form.type !== 'period' && form.expires ? (form.expiration_days ?? '') : 0,
    price: form.price ?? '',
    identification: form.identification && String(form.identification).trim(), // a scanner reads no pasted blank
    show_manual: Number(form.show_manual),
    products_mandatory: Number(form.products_mandatory),
    one_time: Number(form.one_time),
    is_hidden: Number(form.is_hidden),
    sync_dotypos: Number(form.sync_dotypos),
    franchise: Number(form.franchise),
    recurring_payment: form.card_payment && form.recurring_payment,
    restrictions: form.type === 'credit' ? form.restrictions : null,
    products: idsOf(offered)
      .filter((id) => form.products.includes(id))
      .map((id) => ({ id, automatic: form.automatic.includes(id) })),
  }
}

/** The credit that goes with an automatic validity; a number of days returns to the stored one, if there is any. */
export const creditFor = (validity: number | null, stored?: number | string) =>
  validity ?? (Number(stored) > 0 ? stored! : null)

/** An automatic validity is stored as a negative credit: -1 is a month, -4 a year. */
const validityNames = ['monthly', 'quarterly', 'half_year', 'yearly'] as const

/** The choices of a period's validity. With null, somebody types a number of days. */
export const validities = () => [
  { title: t('automatic_validity_types.selected_number_of_days'), value: null },
  ...validityNames.map((name, index) => ({ title: t(`automatic_validity_types.${name}`), value: -index - 1 })),
]

type Summary = [name: string, value: string][]

/** The title and type, as the summary of a step. */
export const basicsOf = ({ name, type }: TemplateForm): Summary => [
  [`${t('title')} -`, name],
  ...(type ? ([[`${t('type')} -`, t(`ticket_types.${type}`)]] satisfies Summary) : []),
]

/** The credit and when it expires, as the summary of a step. */
export function termsOf({ type, charge_modifier, credit, expires, expiration_days }: TemplateForm): Summary {
  if (!type || credit === null) return []
  const validity = charge_modifier && validities().find(({ value }) => value === charge_modifier)
  if (validity) return [[t('automatic_validity'), validity.title]]
  const amount: Summary = [[t(`ticket_types_count_text.${type}`), String(Number(credit))]]
  if (type === 'period') return amount
  if (!expires) return [...amount, ['', t('never_expires')]]
  return expiration_days
    ? [...amount, [t('expires'), `${t('in')} ${counted(Number(expiration_days), 'days')}`]]
    : amount
}

import { t } from '@/platform/texts'
import type { TicketRule, TicketRuleBody } from '@/store/ticket-rules'
import type { Step } from './FormSteps.vue'

/** A rule as it is filled in. */
export interface RuleForm extends Omit<TicketRuleBody, 'global' | 'time_start' | 'time_end' | 'cost'> {
  global: boolean
  time_start: number | string | null
  time_end: number | string | null
  cost: number | string | null
}

export const newRule: RuleForm = {
  name: '',
  type: '',
  global: false,
  global_ticket_type: 'period',
  time_type: 'minutes',
  time_start: null,
  time_end: null,
  cost_type: 'current',
  cost_action: 'edit',
  cost: null,
}

export const formOf = (rule: TicketRule): RuleForm => ({ ...rule, global: Boolean(rule.global) })

/** What the service gets. Its "manual" type blocks the entry, and only that. */
export function bodyOf(form: RuleForm): TicketRuleBody {
  const blocks = form.cost_type === 'block'
  return {
    ...form,
    type: blocks ? 'manual' : form.type === 'manual' ? '' : form.type,
    global: Number(form.global),
    global_ticket_type: form.global_ticket_type || 'period',
    time_start: form.time_start ?? '',
    time_end: form.time_end ?? '',
    cost: blocks ? 0 : (form.cost ?? ''),
  }
}

const isEmpty = (value: unknown) => value === null || value === ''

export function stepsOf({ name, global, time_type, time_start: start, time_end: end }: RuleForm): Step[] {
  const hasTime = !isEmpty(start) && !isEmpty(end)
  return [
    {
      key: 'basics',
      title: t('basic_information'),
      summary: [
        [`${t('title')} -`, name],
        [`${t('global')} -`, t(global ? 'yes' : 'no')],
      ],
      ready: name.length > 1,
    },
    {
      key: 'time',
      title: t('time_set'),
      summary: [
        [`${t('type')} -`, t(time_type === 'hours' ? 'time_zone' : 'minutes_range')],
        ...(hasTime ? [[t('time'), `${start} - ${end}`] as [string, string]] : []),
      ],
      ready: hasTime,
    },
    { key: 'price', title: t('price_set'), ready: true },
  ]
}

import { formatMoney, written } from '@/core/formats'
import { t, type TextKey } from '@/platform/texts'
import type { ClientDay, DayActivity, OnThisDayCategory } from '@/store/stats'

export interface Mark {
  text: string
  tone: 'good' | 'look' | 'news' | 'wrong'
}

const capitalized = (text: string) => text.replace(/^\p{L}/u, (letter) => letter.toUpperCase())
const titled = (text: string) => text.split(' ').map(capitalized).join(' ')

const categories: [OnThisDayCategory, TextKey][] = [
  ['training', 'training'],
  ['multiple_enter', 'multiple_enter'],
  ['unpaid_enter', 'unpaid_enter'],
  ['ticket:charge', 'stripe_connectables.ticket_charge'],
  ['ticket:change', 'credit_change'],
  ['event:signup', 'stripe_connectables.event_sign_in'],
  ['event:signout', 'event_signout'],
  ['arrear', 'arrear'],
]
export const categoryOptions = () => categories.map(([value, text]) => ({ value, title: capitalized(t(text)) }))

function textOf({ action, data }: DayActivity) {
  switch (action) {
    case 'ticket:charge':
      return written`${t('ticket_charge')} ${data.template_name}`
    case 'ticket:change':
      return written`${titled(t('credit_change'))}: ${data.ticket_credit_from} -> ${data.ticket_credit_to} (${data.ticket_name})`
    case 'event:signup':
      return written`${t('event_signin')} ${data.event_name}`
    case 'event:signout':
      return written`${t('event_signout')} ${data.event_name}`
    case 'arrear':
      return `${t('arrear')} ${formatMoney(data.arrear)}`
    default:
      return ''
  }
}

/** What a client did on the chosen days, in the service's order. */
export function marksOf({ data }: ClientDay): Mark[] {
  const marks: Record<keyof ClientDay['data'], () => Mark[]> = {
    pips() {
      const count = data.pips!.length
      const more: Mark[] = count > 2 ? [{ text: `${count} ${t('multiple_enter')}`, tone: 'look' }] : []
      return [{ text: t('training'), tone: 'good' }, ...more]
    },
    zero_pips: () => [{ text: t('unpaid_enter'), tone: 'wrong' }],
    activities: () =>
      data.activities!.map((activity) => ({
        text: textOf(activity),
        tone: ['event:signout', 'arrear'].includes(activity.action) ? 'look' : 'news',
      })),
  }
  const kinds = Object.keys(data) as (keyof ClientDay['data'])[]
  return kinds.flatMap((kind) => (data[kind]?.length && marks[kind] ? marks[kind]() : []))
}

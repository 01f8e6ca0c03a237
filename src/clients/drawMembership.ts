import { h } from 'vue'
import { t } from '@/platform/texts'
import { drawIcon } from '@/shell/widgets/PlainIcon'
import type { Client } from '@/store/clients'
import { leadingTicket } from '@/tickets/holdings'
import { membershipState, whatRemains } from './identity'

const looks = {
  good: ['mdi-check-circle', 'text-success'],
  low: ['mdi-alert-circle', 'text-warning'],
  empty: ['mdi-close-circle', 'text-error'],
  waiting: ['mdi-clock-outline', undefined],
} as const

/** What a client holds: the membership that counts and how many more there are. */
export function drawMembership(client: Client) {
  const { tickets_with_foreign: tickets, shared_tickets } = client
  const leading = leadingTicket(client)
  if (!leading)
    return shared_tickets.length
      ? h('span', { class: 'text-warning' }, t('client_has_shared_ticket'))
      : h('span', { class: 'text-medium-emphasis' }, t('no_membership'))
  const [icon, color] = looks[membershipState(leading)]
  const more = tickets.length > 1 ? ` +${tickets.length - 1}` : ''
  return h('span', { class: color }, [
    drawIcon(icon, 18),
    ` ${leading.name}${more} `,
    h('span', { class: 'text-no-wrap' }, whatRemains(leading)),
  ])
}

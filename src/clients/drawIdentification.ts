import { h } from 'vue'
import { t } from '@/platform/texts'
import { drawIcon } from '@/shell/widgets/PlainIcon'
import type { Client } from '@/store/clients'
import { isCard, isMadeUp } from './identity'

/** By what a client is known at the door: the members' app, a card, or nothing yet. */
export function drawIdentification({ signed_via_app, card_number, uuid }: Client) {
  const hasCard = card_number || isCard(uuid)
  return h('span', [
    signed_via_app
      ? h('span', { 'data-tip': t('mobile_app_active') }, [drawIcon('mdi-cellphone', 20, 'text-success')])
      : null,
    hasCard
      ? h('span', { class: 'text-no-wrap', 'data-tip': `${t('issued_card_number')}${card_number ?? ''}` }, [
          drawIcon('mdi-card-account-details-outline', 20, isMadeUp(uuid) ? 'text-medium-emphasis' : 'text-success'),
          ` ${card_number ?? ''}`,
        ])
      : null,
    !signed_via_app && !card_number ? '-' : null,
  ])
}

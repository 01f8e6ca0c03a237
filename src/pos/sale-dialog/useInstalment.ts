import { computed, type Ref } from 'vue'
import { Refusal } from '@/core/failures'
import { countOf } from '@/core/sums'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import type { SaleItem } from '@/store/client-tickets'
import type { Product } from '@/store/products'
import { useTicketMemberships } from '@/store/ticket-memberships'
import type { Opening } from './account'

/** How many instalments are loaded at once. */
const PAGE_SIZE = 100

/**
 * Loads a client's instalment. The service only sends lists, so it goes through their pages until it finds the
 * instalment.
 */
async function loadInstalment(clientId: number, id: number) {
  for (let page = 1, seen = 0; ; page++) {
    const { data, total } = (await useTicketMemberships().getClientPayments([clientId, page, PAGE_SIZE, '', ''])).data
      .payments
    const found = data.find((one) => one.id === id)
    seen += data.length
    if (found || !data.length || seen >= total) return found
  }
}

/** The line of a bill that pays an instalment of a membership. If the line is removed, the instalment isn't paid. */
export function useInstalment({ holderId, connectType, connectId, products }: Opening, lines: Ref<SaleItem[]>) {
  const isAsked = connectType === 'membership_payment' && connectId !== null
  const [product] = (isAsked ? products : []) as Product[]
  const line = computed(() => lines.value.find((one) => one.id === product?.id && countOf(one) > 0))
  let amount = product && Number(product.price)

  return {
    line,
    /** What the sale is recorded for: the instalment, as long as its line is on the bill. */
    connection: () => (isAsked && !line.value ? (['client', null] as const) : ([connectType, connectId] as const)),
    /**
     * Loads the instalment again before it is paid: it may have been paid at another desk or online, or its amount
     * changed.
     */
    async renew() {
      const due = await loadInstalment(holderId!, connectId!)
      if (!due || due.paid_at) {
        lines.value = lines.value.filter((one) => one !== line.value)
        bus.emit('reloadMembershipPayments')
        throw new Refusal(t('paid_meanwhile'))
      }
      const price = Number(due.amount)
      lines.value = lines.value.map((one) =>
        one === line.value && Number(one.price) === amount ? { ...one, price } : one,
      )
      amount = price
    },
  }
}

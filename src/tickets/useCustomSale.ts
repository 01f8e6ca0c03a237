import { useForm } from '@/core/form'
import { useClients } from '@/store/clients'
import type { TicketType } from '@/store/client-tickets'
import { customEvidence, type ChargeChoices } from './charge'

/** The value of a number field, which may be a text. Null until something is typed. */
type Typed = number | string | null

/**
 * A ticket that staff describe themselves. A day or number that is switched off is sent as an empty text. `check` stops
 * the sale when the client has something else by now.
 */
export function useCustomSale(
  clientId: number,
  chargedId: number | undefined,
  choices: ChargeChoices,
  check: () => Promise<unknown>,
) {
  const clients = useClients()

  return useForm(
    {
      name: '',
      type: 'period' as TicketType,
      credit: null as Typed,
      expiration_days: null as Typed,
      price: null as Typed,
      locker_group: null as number | null,
      activates_at: null as string | null,
    },
    {
      async save({ name, type, credit, expiration_days, price, locker_group, activates_at }) {
        await check()
        const ticket = [
          name,
          type,
          credit ?? '',
          type === 'period' ? null : (choices.expires && expiration_days) || '',
          price ?? '',
          locker_group ?? '',
          (choices.startsLater && activates_at) || '',
          customEvidence(choices.saleEvidence),
        ] as const
        return chargedId
          ? clients.chargeCustomTicket([clientId, chargedId, ...ticket])
          : clients.addCustomTicket([clientId, ...ticket])
      },
    },
  )
}

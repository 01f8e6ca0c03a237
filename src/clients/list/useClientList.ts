import { useDebounceFn } from '@vueuse/core'
import { useLoad } from '@/core/load'
import { usePermissions } from '@/core/permissions'
import { useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'
import type { Beep } from '@/store/beeps'
import type { TicketType } from '@/store/client-tickets'
import { useClients } from '@/store/clients'
import { leadingTicket } from '@/tickets/holdings'
import { isAdministrative } from '../identity'

const filters = {
  tickets_filter_type: 'type' as 'type' | 'template',
  tickets_filter: [] as (TicketType | number)[],
  categories: [] as number[],
}

/** The gym's clients, which the service pages, sorts and filters. */
export function useClientList() {
  const permissions = usePermissions()
  const { list, question, ask, table } = useListAddress({
    name: 'clients',
    sort: [{ key: 'created_at', order: 'desc' }],
    filters,
  })

  const clients = useLoad(
    async ({ page, sort: [by], count, search, tickets_filter_type, tickets_filter, categories }) => {
      const { data } = await useClients().getClients([
        page,
        by?.key ?? null,
        by?.order === 'desc',
        count,
        search,
        tickets_filter_type,
        tickets_filter,
        categories,
      ])
      return data.clients
    },
    { question, keepsFormer: true },
  )
  const showCredit = useDebounceFn(clients.load, 1_000, { maxWait: 5_000 })
  /** After a check-in, the client's row offers the check-out, and the other way round. */
  useBus('notification:PipNotification', (push) => {
    const { user, inout, created_at } = push as unknown as Beep
    const { data: rows = [], total = 0 } = clients.data ?? {}
    const client = rows.find(({ id }) => id === user.id)
    if (!client) return
    const data = rows.map((client) => (client.id === user.id ? { ...client, pips: [{ inout, created_at }] } : client))
    clients.data = { data, total }
    // The visit has taken an entry or some credit. A membership for a time stays as it is.
    const ticket = leadingTicket(client)
    if (ticket && ticket.type !== 'period') showCredit()
  })

  /** Only owners see clients who work for the gym, though the service's total always counts them. */
  const visible = () => (clients.data?.data ?? []).filter((client) => permissions.isOwner || !isAdministrative(client))

  function switchFilterKind() {
    const other = list.tickets_filter_type === 'type' ? 'template' : 'type'
    Object.assign(list, { tickets_filter_type: other, tickets_filter: [] })
  }

  return { list, table, clients, visible, ask, switchFilterKind }
}

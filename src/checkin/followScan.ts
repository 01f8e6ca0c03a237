import dayjs from 'dayjs'
import { follow } from '@/core/follow'
import type { SocketNotification } from '@/platform/bus'
import { isRefusal } from '@/platform/http'
import { useRoot } from '@/store'
import { useClients } from '@/store/clients'
import { useSpecialCards } from '@/store/special-cards'
import { latestOf, LIMIT, OVERDUE, pushOf, tellDoubt } from './followCheckIn'

/**
 * How old a check-in may be to count as the one that was just scanned, in minutes. It is compared with the gym's newest
 * one, since the device's clock may be wrong.
 */
const FRESH = 2

/** The pushes that tell what has come of a scan, but don't name the card. */
const results = new Set(['PipNotification', 'SpecialCardNotification', 'NoTicketsNotification'])

/** Who holds a card; null when it is no client's. */
const holderOf = (card: string) =>
  useClients()
    .checkClientExistenceForUuid([card])
    .then(
      ({ data: { client } }) => client,
      (error) => {
        if (isRefusal(error)) return null
        throw error
      },
    )

/** Follows what comes of a scan that `request` sends: a check-in, the sheet of an entry card, or a registration. */
export function followScan(card: string, request: Promise<unknown>) {
  let name = card
  /** What the push is about, once it is known who holds the card. */
  let awaited: [kind: string, id: unknown] | undefined
  const idOf = ({ user, special_card, uuid }: SocketNotification) =>
    ((user ?? special_card) as { id: number } | undefined)?.id ?? uuid

  function isMeant(push: SocketNotification, kind: string) {
    if (awaited) return kind === awaited[0] && idOf(push) === awaited[1]
    if (kind === 'CardNotification') return push.uuid === card && Boolean(push.new)
    return results.has(kind) ? undefined : false
  }
  async function ask(): Promise<SocketNotification | undefined> {
    const holder = await holderOf(card)
    if (holder) {
      name = holder.user.name
      awaited = ['PipNotification', holder.id]
      const { latest, newest } = await latestOf(holder.id)
      return latest && dayjs(newest!.created_at).diff(latest.created_at, 'minute') < FRESH ? pushOf(latest) : undefined
    }
    const own = (await useSpecialCards().getSpecialCards()).data.special_cards.find(({ uuid }) => uuid === card)
    if (!own) {
      awaited = ['CardNotification', card]
      const no_redirect = Number(useRoot().gymSettings.ignore_new_card ?? 0)
      return { type: 'Kavoro\\CardNotification', uuid: card, new: true, no_redirect }
    }
    awaited = ['SpecialCardNotification', own.id]
    return { type: 'Kavoro\\SpecialCardNotification', special_card: { id: own.id, action: own.action } }
  }
  follow(
    {
      isMeant,
      ask,
      overdue: OVERDUE,
      limit: LIMIT,
      giveUp: (wasAsked) => wasAsked && tellDoubt(name),
    },
    request,
  )
}

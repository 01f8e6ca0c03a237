import { promiseTimeout } from '@vueuse/core'
import { nextInout } from '@/core/beeps'
import type { SocketNotification } from '@/core/bus'
import { askUnpushed, follow } from '@/core/follow'
import { isRefusal } from '@/core/http'
import { useRoot } from '@/store'
import { useClients } from '@/store/clients'
import { useSpecialCards } from '@/store/special-cards'
import { followCheckIn, LIMIT, tellDoubt } from './followCheckIn'

/** How long a member at the desk waits for a question before the check-in, in milliseconds. */
const PATIENCE = 1_000

/** Who holds a card, and their latest check-ins; null when it is no client's. */
const holderOf = (card: string) =>
  useClients()
    .checkClientExistenceForUuid([card])
    .then(
      ({ data: { client, beeps } }) => ({ id: client.id, name: client.user.name, beeps }),
      (error) => {
        if (isRefusal(error)) return null
        throw error
      },
    )

/**
 * Reads a card, and follows what comes of it: a check-in, the sheet of an entry card, or a registration. While no
 * pushes come, it first looks up whether its holder comes or goes, or an earlier check-in could be taken for this one.
 */
export async function followScan(card: string, read: () => Promise<unknown>) {
  const before = await askUnpushed(() =>
    Promise.race([holderOf(card), promiseTimeout(PATIENCE)]).catch(() => undefined),
  )
  const request = read()
  if (before) followCheckIn(before, nextInout(before.beeps), request)
  else followUnknown(card, request)
  return request
}

/** Follows a card whose holder wasn't looked up. */
function followUnknown(card: string, request: Promise<unknown>) {
  let name = card
  let awaited: [kind: string, id: unknown] = ['CardNotification', card]
  const idOf = ({ user, special_card, uuid }: SocketNotification) =>
    ((user ?? special_card) as { id: number } | undefined)?.id ?? uuid

  async function ask(): Promise<SocketNotification | undefined> {
    const holder = await holderOf(card)
    if (holder) {
      // The push has come, or the channel broke right after the scan: then nobody knows whether this was a check-in.
      name = holder.name
      awaited = ['PipNotification', holder.id]
      return undefined
    }
    const own = (await useSpecialCards().getSpecialCards()).data.special_cards.find(({ uuid }) => uuid === card)
    if (!own) {
      const no_redirect = Number(useRoot().gymSettings.ignore_new_card ?? 0)
      return { type: 'Kavoro\\CardNotification', uuid: card, new: true, no_redirect }
    }
    awaited = ['SpecialCardNotification', own.id]
    return { type: 'Kavoro\\SpecialCardNotification', special_card: { id: own.id, action: own.action } }
  }
  follow(
    {
      isMeant: (push, kind) => kind === awaited[0] && idOf(push) === awaited[1],
      ask,
      limit: LIMIT,
      giveUp: (wasAsked) => wasAsked && tellDoubt(name),
    },
    request,
  )
}

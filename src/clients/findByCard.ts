import { Refusal } from '@/core/failures'
import { t } from '@/platform/texts'
import { useClients, type FoundClient } from '@/store/clients'

/**
 * Finds the holder of a card among those who can be chosen, whom `search` finds by name. Throws when nobody has the
 * card, or when its holder can't be chosen.
 */
export async function findByCard<Client extends FoundClient>(
  code: string,
  search: (name: string) => Promise<Client[]>,
): Promise<Client> {
  const { client: holder } = (await useClients().checkClientExistenceForUuid([code])).data
  const found = (await search(holder.user.name)).find(({ id }) => Number(id) === Number(holder.id))
  if (!found) throw new Refusal(`${holder.user.name}: ${t('client_cannot_be_chosen_here')}`)
  return found
}

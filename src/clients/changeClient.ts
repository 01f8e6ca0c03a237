import { tellChange, type Change } from '@/core/changes'
import { checkShown } from '@/core/shown'
import { hasJustChanged } from '@/platform/http'
import { useClients, type Client } from '@/store/clients'

/** Waits for a change of a client; then everything that shows the client loads it anew, and the person is told. */
export async function changeClient(request: Promise<unknown>, change: Change = 'done') {
  const answer = await request
  if (answer) tellChange(change) // without a network, some calls send nothing and give no answer
}

/**
 * Stops a press that changes what `words` say of a client, when a colleague has changed that since it was `shown`, or when
 * the `price` is another one. `shown` becomes what it is now, so that a second press goes through.
 */
export function checkClient(
  shown: { value: Client },
  words: (client: Client) => string[] | undefined,
  price: () => string[] = () => [],
  ...renewals: (() => Promise<unknown>)[]
) {
  const isOwn = hasJustChanged(`clients/${shown.value.id}/`)
  return checkShown(
    () => {
      const told = words(shown.value)
      return told && [...(isOwn ? [] : told), ...price()]
    },
    async () => (shown.value = (await useClients().getClient([shown.value.id])).data.client),
    ...renewals,
  )
}

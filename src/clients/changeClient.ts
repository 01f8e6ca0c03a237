import { shallowRef, watch } from 'vue'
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
 * A client as a dialog shows them, which stays so until they are checked. Only one's own last change still comes: it may
 * have been loading when the dialog opened.
 */
export function useShownClient(client: () => Client, isOwn = () => hasJustChanged(`clients/${client().id}/`)) {
  const shown = shallowRef(client())
  watch(client, (now) => isOwn() && (shown.value = now))
  return shown
}

/**
 * Stops a press that changes what `words` say of a client, when a colleague has changed that since it was `shown`. `shown`
 * becomes what it is now, so that a second press goes through.
 */
export function checkClient(shown: { value: Client }, words: (client: Client) => string[]) {
  const isOwn = hasJustChanged(`clients/${shown.value.id}/`)
  return checkShown(
    () => (isOwn ? [] : words(shown.value)),
    async () => (shown.value = (await useClients().getClient([shown.value.id])).data.client),
  )
}

import { tellChange, type Change } from '@/core/changes'

/** Waits for a change of a client; then everything that shows the client loads it anew, and the person is told. */
export async function changeClient(request: Promise<unknown>, change: Change = 'done') {
  const answer = await request
  if (answer) tellChange(change) // without a network, some calls send nothing and give no answer
}

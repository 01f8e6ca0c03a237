/*
 * Mounts useCardTerminals in an empty component and checks what it writes to the store. The first
 * test holds back the replies and releases them out of order, to show that a late reply for a
 * former gym changes nothing. The second follows the two flags that tell "not known yet" from
 * "could not be loaded".
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'
import type { Gym } from '@/store/gyms'
import { fakeService, type Reply } from '../../tests/fakeService'
import { useCardTerminals } from './useCardTerminals'

const PATH = 'GET api/v2/manager/dotypay/terminals'
const terminals = [{ id: 5, poi_id: 'Reception', default_terminal: true }]

it('knows only the terminals of this gym, and asks for their state if there are any', async () => {
  // Holds the resolver of each terminals request, so an index here is the order in which the
  // requests were sent.
  const answers: ((reply: Reply) => void)[] = []
  let state: Reply = { data: { status: 'terminal_mismatch' } }
  const sent = fakeService({
    [PATH]: () => new Promise((resolve) => answers.push(resolve)),
    [`${PATH}/diagnose`]: () => state,
  })
  const answer = (index: number, payment_methods: string[] | null) => {
    answers[index]!({ data: { terminals: payment_methods ? terminals : [], payment_methods } })
    return flushPromises()
  }
  const store = useDotypay()
  const root = useRoot()
  root.myGym = { id: 1 } as Gym
  mount({ setup: useCardTerminals, render: () => null })

  // Changing the gym sends a second request while the first is still open.
  root.myGym = { id: 2 } as Gym
  await flushPromises()
  await answer(1, null)
  await answer(0, ['card_payment']) // of the former gym, too late
  // Only the two terminals requests went out: with dotypayConnect at null, no diagnosis is asked
  // for.
  expect([store.terminals, store.dotypayConnect, sent.length]).toEqual([[], null, 2])

  bus.emit('getDotypayTerminals')
  await flushPromises()
  await answer(2, ['card_payment'])
  expect([store.terminals, store.dotypayStatus]).toEqual([terminals, 'terminal_mismatch'])
  // Any failure of the diagnosis reads as a connection error, even a 422.
  state = { status: 422 }
  bus.emit('diagnoseConnectedTerminal')
  await flushPromises()
  expect(store.dotypayStatus).toBe('connection_error')
})

it('says that the terminals are unknown as long as the service has not told them', async () => {
  let reply: Reply = { status: 503 }
  fakeService({ [PATH]: () => reply })
  const store = useDotypay()
  useRoot().myGym = { id: 1 } as Gym
  mount({ setup: useCardTerminals, render: () => null })
  expect([store.areTerminalsAwaited, store.haveTerminalsFailed]).toEqual([true, false])
  await flushPromises()
  expect([store.areTerminalsAwaited, store.haveTerminalsFailed]).toEqual([false, true])
  // An empty list is still an answer, so the terminals count as known and both flags stay false.
  reply = { data: { terminals: [], payment_methods: null } }
  bus.emit('getDotypayTerminals')
  await flushPromises()
  expect([store.areTerminalsAwaited, store.haveTerminalsFailed]).toEqual([false, false])
})
